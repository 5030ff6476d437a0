// The slots for attacks and skills: their contents, costs and cooldowns.
#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "game/character/combat/attacks/ACharacterAttack.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/skills/SkillTreeRequests.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "user/items/UserItemData.h"
#include "user/pets/CommonUtilPets.h"

void ACharacterAttack::SetBasicAttack(const Groups& attackCombo, const Group& jumpAttack) {
    attackComboData.clear();
    attackComboCounter = 0;
    jumpAttackData = jumpAttack ? std::make_shared<PlayerAttackData>(jumpAttack, 1) : nullptr;
    if (!jumpAttack) return;
    for (const Group& step : attackCombo)
        if (step) attackComboData.push_back(std::make_shared<PlayerAttackData>(step, std::ssize(attackComboData) + 1));
}

void ACharacterAttack::SetSkills(int first, const Groups& skills) {
    for (size_t i = 0; i < PetSlots; i++) {
        Slot& slot = skillData[static_cast<size_t>(first) + i];
        const double coolsUntil = slot ? slot->nextUsableTime : 0;
        slot = i < skills.size() && skills[i] ? std::make_shared<PlayerAttackData>(skills[i]) : nullptr;
        if (slot) slot->nextUsableTime = coolsUntil;
    }
}

ACharacterAttack::Slot ACharacterAttack::FindJobSkillData(int nSkill_Id) const {
    for (const Slot& slot : std::span(skillData).subspan(PetSlots))
        if (slot && slot->Skill().skill_id == nSkill_Id) return slot;
    return nullptr;
}

bool ACharacterAttack::HasSameSkillSeries(int nSkillSeries) const {
    return std::ranges::any_of(skillData,
                               [&](const Slot& slot) { return slot && slot->Skill().skill_series == nSkillSeries; });
}

bool ACharacterAttack::IsTypeOrSkill(int nIndex, const std::vector<SkillType>& list) const {
    const Slot slot = SkillAt(nIndex);
    return slot && slot->Skill().IsTypeOrSkill(list);
}

bool ACharacterAttack::CanPress(const Slot& skill) const {
    return skill && CharacterState->CanUseSkill() && skill->CanUse();
}

bool ACharacterAttack::CanPressJobSkill(int nIndex) const {
    const Slot skill = jobSkillData(nIndex);
    return CanPress(skill) && IsSameWeaponType(*skill);
}

bool ACharacterAttack::CanPay(const PlayerAttackData& skill) const {
    const PlayerAttackGroup& group = *skill.attackGroup;
    return playerInit->playerHealth->GetCurrentEnergy() >= group.skillCost &&
           (group.EllyCost < 1 || playerInit->userCharacterData->Gold() >= group.EllyCost);
}

bool ACharacterAttack::IsSameWeaponType(const PlayerAttackData& skill) const {
    const auto weapon = playerInit->userCharacterData->CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON);
    if (!weapon || !weapon->m_Data) return false;
    return skill.Skill().weapon_limit == 0 || skill.Skill().m_eWeaponType() == weapon->m_Data->m_eWeaponType;
}

static double ReadyAt(const ACharacterAttack::Slot& slot) { return slot ? slot->nextUsableTime : 0; }

double ACharacterAttack::GetPetSkillCoolTime(int index) const { return ReadyAt(petSkillData(index)); }
double ACharacterAttack::GetJobSkillCoolTime(int nIndex) const { return ReadyAt(jobSkillData(nIndex)); }
bool ACharacterAttack::IsJobSkillCoolTime(int nIndex) const { return GetJobSkillCoolTime(nIndex) > Clock::RealTime(); }

IMPLEMENT_HOOK(CommonUtil::IsPetSkillCooling, [](int slot) {
    const auto own = ACharacterAttack::OfPlayer();
    return own && own->GetPetSkillCoolTime(slot) > Clock::UnscaledTime();
});
bool IsJobSkillCooling(int slot) {
    const auto own = ACharacterAttack::OfPlayer();
    return own && own->IsJobSkillCoolTime(slot);
}

void ACharacterAttack::SetCooltime(int nIndex, int nTime) {
    if (const Slot slot = SkillAt(nIndex))
        slot->nextUsableTime = Clock::RealTime() + static_cast<float>(nTime) * 0.001f;
}

std::vector<int> ACharacterAttack::GetSkillCoolTimes() const {
    std::vector<int> times;
    for (const Slot& slot : skillData) times.push_back(slot ? RemainTimeToMillisecond(slot->nextUsableTime) : 0);
    return times;
}

int ACharacterAttack::RemainTimeToMillisecond(double nextUsableTime) {
    return ToInt((nextUsableTime - Clock::RealTime()) * 1000);
}

int ACharacterAttack::GetAutoPriority() const {
    return SkillSlots - static_cast<int>(std::ranges::count(skillData, nullptr));
}

float ACharacterAttack::GetBasicAttackAreaWidth() const {
    const Slot first = ComboStep(0);
    const float width = first ? static_cast<float>(first->Skill().area_right - first->Skill().area_left) * 0.01f : 1;
    return width * width;
}

float ACharacterAttack::GetSkillAttackAreaWidth(int nIndex) const {
    using enum SkillType;
    const Slot slot = SkillAt(nIndex);
    if (!slot) return 0.01f;
    if (slot->Skill().IsTypeOrSkill({ELLY_SKILL, BUFF, HEAL, PARTYBUFF, PARTYHEAL, AREABUFF, AREAHEAL})) return 999;
    return static_cast<float>(SkillDataManager::Instance()->GetSkillRange(slot->Skill().skill_id)) * 0.01f;
}
