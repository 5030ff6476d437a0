#include "user/pets/UserPetData.h"

#include "ground/core/util/HexColor.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "user/badges/InducingObject.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/PetGrowthFormulas.h"
#include "user/requests/ShowsOfDraws.h"
#include "user/saved/PlayerPrefsManager.h"

namespace {

using namespace GameObjectUtils;
constexpr int UsualLastLevel = CommonUtil::LACONFIG_PET_MAX_LEVEL;
constexpr int TranscendedLevels = CommonUtil::LACONFIG_PET_TRANS_INTERVAL;

constexpr std::pair<PetHousingState, int> HousingMarkers[] = {
    {PetHousingState::None, 0},
    {PetHousingState::HouseUpgrade, -1},
    {PetHousingState::FurnitureUpgrade, -2},
    {PetHousingState::PlayingInHouse, -3},
};

/// The value of a column, or 0 if there is no row.
template <class Row, class T>
T Of(const Row* row, T Row::*column) {
    return row ? row->*column : T{};
}

} // namespace

const PetGameData* UserPetData::m_PetData() const { return PetDataManager::Instance()->GetPetDataByID(m_nId); }
bool UserPetData::canTrade() const { return tradeFlag != 0 && Of(m_PetData(), &PetGameData::m_group_id) != 0; }

bool UserPetData::UpgradePet() {
    const int next = Of(m_PetData(), &PetGameData::m_nUpradePetId);
    if (next != 0) m_nId = next;
    return next != 0;
}

bool UserPetData::IsLocked() const {
    if (!isLocked) isLocked = std::ranges::count(AccountPetInfo::LockUpPetList(), m_nSeq) > 0;
    return *isLocked;
}

void UserPetData::SetLocked(std::optional<bool> locked) {
    if (locked && *locked != IsLocked()) {
        if (*locked) PlayerPrefsManager::AddLockUpItem(PlayerPrefsManager::LockedPets, m_nSeq);
        else PlayerPrefsManager::RemoveLockUpItem(PlayerPrefsManager::LockedPets, m_nSeq);
    }
    isLocked = locked;
}

int UserPetData::m_nLevel() const { return CommonUtil::GetPetLevelByExp(*this); }
float UserPetData::m_fLevelExpPercent() const { return CommonUtil::GetExpPercentByExp(*this) * 0.01f; }
int UserPetData::m_nMaxLevel() const { return Of(m_PetData(), &PetGameData::m_nMaxLevel); }
int UserPetData::GetSuperLevelUp() const { return std::max(m_nMaxLevel() - UsualLastLevel, 0) / TranscendedLevels; }
int UserPetData::m_nTransendenceCount() const { return (m_nMaxLevel() - UsualLastLevel) / TranscendedLevels + 1; }

int UserPetData::AtLevel(int first, int last) const {
    return PetGrowth::ValueAt(m_nLevel(), m_nMaxLevel(), first, last);
}

int UserPetData::m_nDamage() const {
    const PetGameData* kind = m_PetData();
    return kind ? AtLevel(kind->m_nDamage_Default, kind->m_nDamage_Max) : 0;
}

int UserPetData::m_nMagicDefence() const {
    const PetGameData* kind = m_PetData();
    return kind ? AtLevel(kind->m_nMagicDefence_Default, kind->m_nMagicDefence_Max) : 0;
}

std::string UserPetData::GetDefaultAttackString(bool bShowAddedStat) const {
    const int maxLevel = m_nMaxLevel(), total = m_nTotalDamage();
    int base = Of(m_PetData(), &PetGameData::m_nDamage_Default);
    if (maxLevel > 0 && maxLevel <= UsualLastLevel) base += (m_PetData()->m_nDamage_Max - base) / maxLevel;
    const std::string shown = Format("{0:n0}", CommonUtil::g_bUsePlusOption ? total : base);
    if (total <= base || !bShowAddedStat) return shown;
    return Format("{0}({1})", shown, ColorForm(Format("+{0:n0}", total - base), HexColor::Detail_Green));
}

const ItemGameData* UserPetData::m_EquipItem() const { return ItemDataManager::Instance()->GetItemData(m_nItemId); }
const OptionGameData* UserPetData::m_EquipItem_Option() const {
    return BuffDataManager::Instance()->GetOptionData(m_nItemOptionIndex);
}

const SkillData* UserPetData::m_SkillData() const {
    return SkillDataManager::Instance()->GetData_SkillData(m_nSkillId);
}

std::string UserPetData::GetUserPetSkillName() const {
    return cText::GetText(m_SkillData() ? m_SkillData()->name_id : ThingTexts::Unknown);
}

std::string UserPetData::GetUserPetSkillDesc() const {
    return cText::GetText(m_SkillData() ? m_SkillData()->description_id : ThingTexts::Unknown);
}
const SkillData* UserPetData::m_BaseSkillData() const { return Of(m_PetData(), &PetGameData::m_SkillData); }
int UserPetData::m_nSkillLevel() const { return m_SkillData() ? m_SkillData()->skill_level : 1; }
float UserPetData::m_fSkillExpPercent() const { return CommonUtil::GetSkillExpPercent(*this) * 0.01f; }

E_SKILL_GRADE UserPetData::m_eSkillGrade() const {
    const SkillData* skill = m_SkillData();
    if (!skill) return E_SKILL_GRADE::BRONZE;
    if (skill->skill_dam_value == 0) return E_SKILL_GRADE::RAINBOW;
    const int grade = RoundToInt(static_cast<float>(m_nSkillGrade) / static_cast<float>(skill->skill_dam_value) * 4);
    return std::min(E_SKILL_GRADE{grade}, E_SKILL_GRADE::RAINBOW);
}

std::string UserPetData::m_strFinalSkillLevel() const {
    const std::string text = Format("+{0}", m_nFinalSkillLevel());
    return isSkillEnhanced() ? ColorForm(text, HexColor::Green) : text;
}

int UserPetData::m_nDefaultSkillDamage() const { return Of(m_SkillData(), &SkillData::skill_dam_default); }
int UserPetData::m_nBaseSkillDamage() const {
    return m_SkillData() ? Of(m_BaseSkillData(), &SkillData::skill_dam_default) : 0;
}
int UserPetData::m_nGradeBonus_SkillDamage() const {
    return m_nSkillGrade * Of(m_SkillData(), &SkillData::skill_dam_value_rate);
}

PetHousingState UserPetData::m_eHousingState() const {
    for (const auto& [state, marker] : HousingMarkers)
        if (marker == m_nHousingState) return state;
    return PetHousingState::UsedForOther;
}

void UserPetData::SetHousingState(PetHousingState wanted) {
    for (const auto& [state, marker] : HousingMarkers)
        if (state == wanted) m_nHousingState = marker;
}

std::string UserPetData::GetLog() const {
    const PetGameData* kind = m_PetData();
    return Format("[ReceiveGoods - {0}]\tId {1}\tName {2}", GetOrvaneGoodsType(), kind ? TextOf(m_nId) : "NULL",
                  kind ? kind->m_strName : "NULL");
}

void UserPetData::OnGain(bool isNew) {
    IsNew = isNew;
    const auto self = std::static_pointer_cast<UserPetData>(shared_from_this());
    AccountPetInfo& pets = OwnPets();
    if (isNew) pets.AddNewUserPetData(self, true);
    else pets.AddUserPetData(self);
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::PET);
}

std::string UserPetData::GetName() const { return Of(m_PetData(), &PetGameData::m_strName); }
int UserPetData::GetIcon() const { return Of(m_PetData(), &PetGameData::m_nBundleGroupId); }

int UserPetData::CompareTo(const IOrvaneGoods* other) const {
    const auto* pet = dynamic_cast<const UserPetData*>(other);
    if (!pet) return 0;
    const int byGrade = Compare(Of(pet->m_PetData(), &PetGameData::m_nGrade), Of(m_PetData(), &PetGameData::m_nGrade));
    return byGrade != 0 ? byGrade : Compare(m_nSeq, pet->m_nSeq);
}

Goods UserPetData::CreateGachaEffect() {
    CreatePetGachaUI({m_nId}, 0, {canTrade()}, {});
    return shared_from_this();
}

Goods UserPetData::SetNewIcon(bool showNewIcon) {
    IsNew = showNewIcon;
    return shared_from_this();
}
