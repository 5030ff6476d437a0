/*
 * Works out the numbers, texts and icons that describe a pet and its skill. Levels and percentages
 * come from the rows of an experience curve, and skill upgrades from following next_upgrade_skill
 * from one skill to the next. The experience functions that take a pet pass its values to those
 * that take plain numbers. For a skill's label and value, HealingOf decides first whether it
 * heals; if not, damage is shown.
 */
#include "user/pets/CommonUtilPets.h"

#include "engine/sprites/Kit2dSprite.h"
#include "engine/sprites/SpriteCollection.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/skills/BuffGameData.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/pets/UserPetData.h"

namespace CommonUtil {
namespace {

constexpr int HealText = 264050, HealBuffText = 264048, DamageText = 262156, CoolingDownText = 260482;

constexpr int LongestChain = 1000; // limits the upgrades to follow, as a table may contain a loop

// Divides as float, since int division would turn 30 of 40 into 0 instead of 75. The whole must
// not be 0.
int Percent(int part, int whole) { return ToInt(static_cast<float>(part) / static_cast<float>(whole) * 100); }

const PetExpData* RowOf(int level, int expGroup) {
    for (const PetExpData& row : PetDataManager::Instance()->GetPetExpCurve(expGroup))
        if (row.pet_level == level) return &row;
    return nullptr;
}

const SkillData* Skill(int id) { return SkillDataManager::Instance()->GetData_SkillData(id); }
const SkillData* Next(const SkillData& skill) {
    return skill.next_upgrade_skill != 0 ? Skill(skill.next_upgrade_skill) : nullptr;
}

const SkillData* FirstSkillOf(int petId) {
    const PetGameData* kind = PetDataManager::Instance()->GetPetDataByID(petId);
    return kind ? kind->m_SkillData : nullptr;
}

struct SkillFigure {
    int labelText, value;
};

// Empty for a null skill or one that doesn't heal. A healing buff counts over its whole duration:
// value1 50 and duration 10 give 500.
std::optional<SkillFigure> HealingOf(const SkillData* skill) {
    if (skill && IsHealSkill(*skill)) return SkillFigure{HealText, skill->skill_dam_default};
    if (skill && IsHealBuff(*skill))
        return SkillFigure{HealBuffText, skill->m_BuffData_1()->value1 * skill->m_BuffData_1()->duration};
    return {};
}

std::string Large(int value) { return GameObjectUtils::SizeForm(Format("{0:n0}", value), 42); }

} // namespace

int GetPetLevelByExp(int exp, int expGroup) {
    int level = 0;
    // Keeps the highest level reached, so the rows needn't be sorted. With levels 1, 2 and 3 at 0,
    // 100 and 250, 175 experience gives 2.
    for (const PetExpData& row : PetDataManager::Instance()->GetPetExpCurve(expGroup))
        if (row.exppoint <= exp) level = std::max(level, row.pet_level);
    return level;
}

int GetPetLevelByExp(const UserPetData& pet) {
    const PetGameData* kind = pet.m_PetData();
    return kind ? GetPetLevelByExp(pet.m_nLevelExp, kind->m_nExpTableId) : 0;
}

int GetExpPercentByExp(int exp, int expGroup) {
    const int level = GetPetLevelByExp(exp, expGroup);
    // A missing next row means the top level, shown as 100. With levels 2 and 3 at 100 and 250,
    // 175 experience is 75 of 150, so 50.
    const PetExpData *reached = RowOf(level, expGroup), *next = RowOf(level + 1, expGroup);
    if (!reached) return 0;
    return next ? Percent(exp - reached->exppoint, next->exppoint - reached->exppoint) : 100;
}

int GetExpPercentByExp(const UserPetData& pet) {
    const PetGameData* kind = pet.m_PetData();
    return kind ? GetExpPercentByExp(pet.m_nLevelExp, kind->m_nExpTableId) : 0;
}

int GetPetDefaultAttack(int level, int maxLevel, int base, int max) {
    // Multiplies before dividing, as level / maxLevel alone would be cut to 0: base 100, max 400
    // and level 10 of 30 give 200.
    if (level <= LACONFIG_PET_MAX_LEVEL) return maxLevel > 0 ? base + level * (max - base) / maxLevel : base;
    if (level >= maxLevel) return max;
    // Here only the last interval before maxLevel counts: with an interval of 10 and a maxLevel of
    // 40, level 35 is halfway from base to max.
    return base + (level + LACONFIG_PET_TRANS_INTERVAL - maxLevel) * (max - base) / LACONFIG_PET_TRANS_INTERVAL;
}

int GetSkillExpPercent(int exp, int skillId) {
    const SkillData* skill = Skill(skillId);
    if (!skill) return 0;
    // A skill that needs no experience counts as full, which also keeps 0 out of the division.
    return skill->need_upgrade_exp == 0 ? 100 : Percent(exp, skill->need_upgrade_exp);
}

int GetSkillExpPercent(const UserPetData& pet) { return GetSkillExpPercent(pet.m_nExp_Skill, pet.m_nSkillId); }

float GetSkillLevel(const UserPetData& pet, int extraExp) {
    const SkillData* skill = pet.m_SkillData();
    if (!skill) return 0;
    int exp = extraExp + pet.m_nExp_Skill, steps = 0;
    // Counts upgrades from the pet's current skill, not from the first one. If the skills need 100
    // and then 200, 150 experience gives one step and 50 of 200, so about 1.25. Exactly 100 takes
    // no step but is 100 percent full, which gives 1 as well.
    while (exp > skill->need_upgrade_exp && steps < LongestChain) {
        exp -= skill->need_upgrade_exp;
        steps++;
        const SkillData* next = Next(*skill);
        if (!next) {
            // The chain has ended, so the surplus mustn't count as progress.
            exp = 0;
            break;
        }
        skill = next;
    }
    return static_cast<float>(steps) + static_cast<float>(GetSkillExpPercent(exp, skill->skill_id)) * 0.01f;
}

int GetSkillLevel(int petId, int) {
    const SkillData* skill = FirstSkillOf(petId);
    return skill ? skill->skill_level : 0;
}

int GetSkillMaxLevel(int petId) {
    int steps = 0;
    // The condition itself moves to the next skill, and null ends the loop before it is counted: a
    // chain of three skills gives 2.
    for (const SkillData* skill = FirstSkillOf(petId); skill && steps < LongestChain && (skill = Next(*skill));)
        steps++;
    return steps;
}

const SkillData* GetSkillData(int skillId, int upgradeNo) {
    const SkillData* skill = Skill(skillId);
    // Stops at the last skill, so 5 upgrades in a chain of three return the third. The falling
    // count ends the walk even if the table contains a loop.
    for (; skill && upgradeNo > 0 && Next(*skill); upgradeNo--) skill = Next(*skill);
    return skill;
}

bool IsBusyInHouse(const UserPetData& pet) {
    const PetHousingState state = pet.m_eHousingState();
    return state != PetHousingState::None && state != PetHousingState::UsedForOther;
}

bool AvailablePetChange(const UserPetData& pet) {
    // Positions start at 1, the index for cooling at 0. A refusal opens a popup, so call this when
    // the player acts, not while drawing.
    if (!pet.IsEquipped() || !IsPetSkillCooling(pet.m_nEquipIndex - 1)) return true;
    OrvaneUIManager::YesPopup(CoolingDownText);
    return false;
}

bool IsHealSkill(const SkillData& skill) {
    return skill.IsTypeOrSkill({SkillType::HEAL, SkillType::PARTYHEAL, SkillType::AREAHEAL});
}

bool IsHealBuff(const SkillData& skill) {
    if (!skill.IsTypeOrSkill({SkillType::BUFF, SkillType::PARTYBUFF, SkillType::AREABUFF})) return false;
    const BuffGameData* buff = skill.m_BuffData_1();
    // True also guarantees that m_BuffData_1 isn't null, which HealingOf relies on.
    return buff && buff->eBuffOptionType == OptionType::DOT && buff->value1 > 0;
}

bool IsPercentValueInPetSkillOption(const UserPetData& pet) {
    const SkillData* skill = pet.m_SkillData();
    if (!skill || !IsHealBuff(*skill)) return false;
    const BuffGameData* buff = skill->m_BuffData_1();
    return buff->eBuffOptionType != OptionType::DOT && buff->IsPercentOptionValue();
}

void MakePetSKillInfoValue(const UserPetData& pet, std::string& label, int& value) {
    // The final damage is worked out even for a healing skill, because value_or evaluates its
    // argument first. A pet without a skill gets the damage label too.
    const auto figure = HealingOf(pet.m_SkillData()).value_or(SkillFigure{DamageText, pet.m_nFinalSkillDamage()});
    label = cText::GetText(figure.labelText);
    value = figure.value;
}

void MakePetSkillInfoText(const UserPetData& pet, std::string& label, std::string& value, bool applyColor) {
    int number;
    MakePetSKillInfoValue(pet, label, number);
    value = Large(number);
    if (applyColor) label = GameObjectUtils::ColorForm(label, HexColor::Detail_Brown);
}

void MakePetSkillInfoText(const SkillData& skill, std::string& label, std::string& value) {
    const auto healing = HealingOf(&skill);
    label = cText::GetText(healing ? healing->labelText : DamageText);
    // There is no pet to give a final damage, so a range is shown: default 100, value 20 and rate
    // 3 give 100 ~ 160.
    value = healing ? Large(healing->value)
                    : Format("{0:n0} ~ {1:n0}", skill.skill_dam_default,
                             skill.skill_dam_default + skill.skill_dam_value * skill.skill_dam_value_rate);
}

bool GetSkillIconIndex(const SkillData* skill, std::shared_ptr<SpriteCollection>& collection, int& icon) {
    collection = OrvaneUIManager::Instance()->SkillIconCollectionData();
    icon = skill ? skill->m_nIconIndex() : 0;
    // An index of 0 means no icon. The collection is handed to the caller even if the result is
    // false.
    if (icon == 0 || !collection || !collection->IsValidSpriteId(icon)) icon = -1;
    return icon != -1;
}

void SetSkillSprite(Ref<Kit2dSprite> icon, const SkillData* skill, Ref<Kit2dSprite> background) {
    std::shared_ptr<SpriteCollection> collection;
    // Without a valid icon, the sprite that was there before stays.
    if (int id; GetSkillIconIndex(skill, collection, id)) icon->SetSprite(collection, id);
    if (background) {
        const auto parent = background->Object().Parent();
        // Moved beside the background before that is switched off, so the icon isn't its child by
        // then.
        if (icon->Object().Parent() != parent) icon->Object().SetParent(parent);
        background->Object().SetActive(false);
    }
    icon->Object().SetActive(true);
}

} // namespace CommonUtil
