#include "ground/data/tables/GameObjectUtilsKinds.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/ValueSets.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/cText.h"

namespace GameObjectUtils {

namespace {

using enum AttributeType;
using enum ClientText;

struct Attribute {
    AttributeType type, victim;
    LIST_TYPE tab;
    ClientText name, fullName;
    const char *largeIcon, *smallIcon;
};
constexpr Attribute attributes[] = {
    {WATER, FIRE, LIST_TYPE::WATER, TEXT_412, TEXT_418, "skill_attr_water", "c_icon_water"},
    {FIRE, WIND, LIST_TYPE::FIRE, TEXT_413, TEXT_419, "skill_attr_fire", "c_icon_fire"},
    {WIND, EARTH, LIST_TYPE::WIND, TEXT_414, TEXT_420, "skill_attr_wind", "c_icon_wind"},
    {EARTH, WATER, LIST_TYPE::LAND, TEXT_415, TEXT_421, "skill_attr_land", "c_icon_land"},
    {DARK, OTHERPLAYERS, LIST_TYPE::DARK, TEXT_411, TEXT_417, "skill_attr_dark", "c_icon_dark"},
    {OTHERPLAYERS, OTHERPLAYERS, LIST_TYPE::ALL, TEXT_416, TEXT_422, "c_icon_102", "c_icon_102"},
};

struct MonsterName {
    MonsterType type;
    ClientText name;
};
constexpr MonsterName monsterNames[] = {
    {MonsterType::HUMAN, TEXT_423},
    {MonsterType::BEAST, TEXT_424},
    {MonsterType::INSECT, TEXT_425},
    {MonsterType::PLANTS, TEXT_426},
    {MonsterType::UNDEAD, TEXT_427},
    {MonsterType::MACHINE, TEXT_428},
    {MonsterType::FAIRY, TEXT_429},
    {MonsterType::DEVIL, TEXT_430},
};

struct OptionIcon {
    OptionType type;
    int icon;
};
constexpr OptionIcon optionIcons[] = {
    {OptionType::STR, 7},
    {OptionType::INT, 3},
    {OptionType::DEX, 1},
    {OptionType::LUK, 6},
    {OptionType::MAX_HP, 10},
    {OptionType::MIN_ATK, 13},
    {OptionType::MAX_ATK, 12},
    {OptionType::BAS_ATK, 8},
    {OptionType::DFN, 2},
    {OptionType::MAG_DFN, 9},
    {OptionType::CRTCAL_PER, 5},
    {OptionType::CRTCAL_DMG, 4},
    {OptionType::HEAL_PWR_UP, 14},
    {OptionType::SKILL_COOLTIME, 15},
    {OptionType::SKILL_ATTR_DAMAGE, 11},
    {OptionType::BASIC_ATTACK_DMG, 16},
};

template <class Row, size_t count>
const Row* RowOf(const Row (&rows)[count], decltype(Row::type) type) {
    const Row* row = std::ranges::find(rows, type, &Row::type);
    return row != std::end(rows) ? row : nullptr;
}

} // namespace

std::string GetName(AttributeType eType) {
    const Attribute* row = RowOf(attributes, eType);
    return row ? ClientTextExtensions::GetText(row->name) : "NONE";
}
std::string GetFullName(AttributeType eType) {
    const Attribute* row = RowOf(attributes, eType);
    return row ? ClientTextExtensions::GetText(row->fullName) : "NONE";
}
std::string GetName(MonsterType eType) {
    const MonsterName* row = RowOf(monsterNames, eType);
    return row ? ClientTextExtensions::GetText(row->name) : "NONE";
}
std::string GetName(WeaponType eType) { return Constants::GetWeaponTypeName(eType); }
std::string GetName(OptionType eOptionType) { return Constants::GetOptionNameByOptionType(eOptionType); }

void SetFaceIcon(Ref<Kit2dSprite> spriteFace, JobBaseType eJobType, GenderType eGender) {
    CommonUtil::SetFaceIcon(*spriteFace, eJobType, eGender);
}
void SetFaceIcon(Ref<Kit2dSprite> spriteFace, unsigned char nJobType, unsigned char nGender) {
    SetFaceIcon(spriteFace, JobBaseType{nJobType}, GenderType{nGender});
}
void SetJobIcon(Ref<Kit2dSprite> spriteTarget, JobBaseType eType) { CommonUtil::SetJobIcon(*spriteTarget, eType); }
void SetJobIcon(Ref<Kit2dSprite> spriteJob, unsigned char type) { SetJobIcon(spriteJob, JobBaseType{type}); }

void SetJobSelectIcon(Ref<Kit2dSprite> spriteJob, JobBaseType job, GenderType gender) {
    spriteJob->SetSprite(Format("select_{0:d}_{1:d}", job, gender));
}
void SetMonsterTypeIcon(Ref<Kit2dSprite> spriteTarget, MonsterType eType) {
    spriteTarget->SetSprite(Format("c_mon_type_{0:d}", eType));
}
void SetPetWeaponTypeIcon(Ref<Kit2dSprite> spriteTarget, WeaponType eType) {
    spriteTarget->SetSprite(Format("c_wea_type_{0:d}", eType));
}
void SetSkillGradeIcon(Ref<Kit2dSprite> spriteTarget, E_SKILL_GRADE eType) {
    spriteTarget->SetSprite(Format("c_grade_{0}", static_cast<int>(eType) + 1));
}

void SetArrowIcon(Ref<Kit2dSprite> spriteTarget, bool bUp) {
    spriteTarget->SetSprite(bUp ? "c_icon_2" : "c_icon_1");
    spriteTarget->Object().SetLocalRotation(Quaternion::Euler(0, 0, bUp ? 0 : 180));
}

void SetOption(Ref<Kit2dSprite> spriteTarget, OptionType eType) {
    const OptionIcon* row = RowOf(optionIcons, eType);
    spriteTarget->SetSprite(Format("AB_icon_{0}", row ? row->icon : 1));
}

void SetAttrubuteIcon(Ref<Kit2dSprite> spriteTarget, AttributeType eType, int nSize) {
    if (eType == NONE && nSize != 0) return spriteTarget->Object().SetActive(false);
    const Attribute* row = RowOf(attributes, eType);
    if (!row) row = RowOf(attributes, FIRE);
    spriteTarget->SetSprite(nSize != 0 ? row->largeIcon : row->smallIcon);
}

AttributeType ToAttributeType(LIST_TYPE eType) {
    const Attribute* row = std::ranges::find(attributes, eType, &Attribute::tab);
    return row != std::end(attributes) ? row->type : OTHERPLAYERS;
}
LIST_TYPE ToListType(AttributeType eType) {
    const Attribute* row = RowOf(attributes, eType);
    return row ? row->tab : LIST_TYPE::ALL;
}
AttributeType GetVictimType(AttributeType eAttributeType) {
    const Attribute* row = RowOf(attributes, eAttributeType);
    return row ? row->victim : OTHERPLAYERS;
}

} // namespace GameObjectUtils
