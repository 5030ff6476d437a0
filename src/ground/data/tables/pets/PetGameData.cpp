/*
 * Converts a raw pet row to the form that the game uses and derives display values from it. The
 * constructor copies the plain columns, then resolves the name, mob, skill, options and tier
 * through other tables. The remaining methods calculate their results from the stored numbers at
 * each call, so they need no update when a field changes.
 */
#include "ground/data/tables/pets/PetGameData.h"

#include "engine/Format.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/cText.h"

namespace {

// Rounds up, so 125 thousandths are 12.5 and become 13 percent, and even 1 thousandth counts as 1
// percent.
int BonusPercent(int thousandths) { return GameObjectUtils::CeilToInt(static_cast<float>(thousandths) * 0.1f); }

// Chooses the word by the rounded percentage: 490 thousandths are 49 percent and give TEXT_443,
// but 491 round up to 50 and give TEXT_444. From 100 percent on it is TEXT_445.
std::string BonusText(int percent) {
    if (percent >= 100) return ClientTextExtensions::GetText(ClientText::TEXT_445);
    return ClientTextExtensions::GetText(percent >= 0 && percent < 50 ? ClientText::TEXT_443 : ClientText::TEXT_444);
}

} // namespace

// Nothing here keeps a reference to the row, so the caller may drop it afterwards. The pointers to
// mob, skill, options and tier aren't owned by the pet.
PetGameData::PetGameData(const PetBookData_DB& row) {
    m_nId = row.pet_id;
    m_nNameId = row.pet_name_id;
    m_nGroupId = row.pet_group_id;
    m_nJobBaseType = row.pet_job;
    m_nGrade = row.pet_grade;
    m_nBundleGroupId = row.bundle_group_id;
    m_nMonsterId = row.monster_id;
    m_nMaxLevel = row.max_lv;
    m_nSkill_Id = row.skill_id;
    m_nAttributeType = row.default_attr;
    m_nDamage_Default = row.default_attack;
    m_nDamage_Max = row.default_attack_max;
    m_nMagicDefence_Default = row.default_defen;
    m_nMagicDefence_Max = row.default_defen_max;
    m_nWeaponType = row.weapon_type;
    weapon_type_add_type = row.weapon_type_add_type;
    weapon_type_add_dmg = row.weapon_type_add_dmg;
    weapon_type_add_dmg_power = row.weapon_type_add_dmg_power;
    m_nWeaponType_1 = row.weapon_type_1;
    weapon_type_add_dmg_1 = row.weapon_type_add_dmg_1;
    weapon_type_add_dmg_power_1 = row.weapon_type_add_dmg_power_1;
    m_nCustomFakeWeapon = row.weapon_custom;
    m_nMonsterType = row.monster_type;
    monster_type_add_type = row.monster_type_add_type;
    monster_type_add_dmg = row.monster_type_add_dmg;
    m_nNextComboPetId = row.next_combo_pet_id;
    m_nNextComboDamage = row.next_combo_damage;
    m_nNextComboOption = row.next_combo_option;
    m_nUpradePetId = row.upgrade_pet_id;
    m_nDropId = row.drop_id;
    m_nSellPrice = row.sell_gold;
    m_nSkill_Mat_Exp = row.upgrade_exp;
    m_nLevel_Mat_Exp = row.pet_exp;
    m_nExpTableId = row.pet_exp_id;
    not_consumer = row.not_consumer;
    m_nSetTableId = row.set_table_id;
    m_nShowablePetBook = row.visable_flag;
    rune_default_count = row.rune_default_count;
    rune_rand_count = row.rune_rand_count;
    rune_unlock_count = row.rune_unlock_count;
    rune_prob1 = row.rune_prob1;
    rune_prob2_over = row.rune_prob2_over;
    m_nEffectGroupId = row.effect_group_id;
    m_nSoundGroupId = row.sound_group_id;
    m_nBattlePower = row.add_power;
    m_group_id = row.m_group_id;
    m_nMinPay = row.m_min_pay;
    m_nMaxPay = row.m_max_pay;
    // A set bit is a lock, and Can() inverts the mask: with 3, Equipable (1) and Enchantable (2)
    // are refused, while Evolvable (8) is allowed.
    contentsLimitInfo = row.content_type;
    m_nEvolveMatterialList = {row.evolve_pet_id1, row.evolve_pet_id2, row.evolve_pet_id3, row.evolve_pet_id4,
                              row.evolve_pet_id5};
    // Unused slots stay in the list as 0, so whoever goes through it has to skip them, as
    // DropPlaceDic does.
    m_nDropMapList = {row.drop_map_index1, row.drop_map_index2, row.drop_map_index3, row.drop_map_index4,
                      row.drop_map_index5};

    // The text is stored, not looked up at each use, so the texts must be loaded before the pets.
    m_strName = cText::GetText(row.pet_name_id);
    m_MobData = GlobalMobDataManager::Instance()->GetMobDataByNo(row.monster_id, {});
    m_SkillData = SkillDataManager::Instance()->GetData_SkillData(row.skill_id);
    // The column is in thousandths: 1500 becomes a scale of 1.5.
    m_fPetScale = static_cast<float>(row.pet_size) * 0.001f;
    // For id 0, all pets share one static placeholder instead of a null pointer. IsValidOption
    // tells it apart from a real option.
    const auto option = [](int id) {
        static const OptionGameData none(0);
        return id != 0 ? BuffDataManager::Instance()->GetOptionData(id) : &none;
    };
    m_OptionList = {option(row.option_index1), option(row.option_index2)};
    IsValidOption = {row.option_index1 != 0, row.option_index2 != 0};
    // The member Tier hides the type of the same name here, hence the leading colons.
    Tier = ::Tier::GetTypeByKey(row.pet_tier);
}

// A pet whose maximum is exactly the constant isn't transcended.
bool PetGameData::IsTrans() const { return m_nMaxLevel > CommonUtil::LACONFIG_PET_MAX_LEVEL; }

// These percentages only make sense if the matching add_type isn't 0, because the number is a
// fixed damage otherwise. Both weapon bonuses share weapon_type_add_type.
int PetGameData::m_nWeaponBonusPercent() const { return BonusPercent(weapon_type_add_dmg); }
int PetGameData::m_nWeaponBonusPercent_1() const { return BonusPercent(weapon_type_add_dmg_1); }
int PetGameData::m_nMonsterBonusPercent() const { return BonusPercent(monster_type_add_dmg); }
std::string PetGameData::m_strWeaponBonusString() const { return BonusText(m_nWeaponBonusPercent()); }
std::string PetGameData::m_strWeaponBonusString_1() const { return BonusText(m_nWeaponBonusPercent_1()); }

// The four elements form a cycle: water beats fire, fire beats wind, wind beats earth, and earth
// beats water. Any other attribute gives OTHERPLAYERS.
AttributeType PetGameData::m_eVictimAttributeType() const {
    switch (m_eAttributeType()) {
    case AttributeType::WATER: return AttributeType::FIRE;
    case AttributeType::FIRE: return AttributeType::WIND;
    case AttributeType::WIND: return AttributeType::EARTH;
    case AttributeType::EARTH: return AttributeType::WATER;
    default: return AttributeType::OTHERPLAYERS;
    }
}

// Takes the next value of the enum, and DEVIL wraps around to HUMAN, so reordering MonsterType
// would change what each pet is strong against.
MonsterType PetGameData::m_eVictimMonsterType() const {
    return m_eMonsterType() == MonsterType::DEVIL ? MonsterType::HUMAN : MonsterType{m_nMonsterType + 1};
}

std::string PetGameData::m_sComboBuffOption() const {
    const BuffGameData* buff = BuffDataManager::Instance()->GetBuffDatas(m_nNextComboOption);
    // A missing buff is recognised by the id 0.
    if (buff->id == 0) return {};
    const auto red = [](int value) { return GameObjectUtils::ColorForm(TextOf(value), HexColor::Red); };
    // The description is a format string, whose first argument is the duration and whose second is
    // value1, both in red.
    return Format(buff->desc, red(buff->duration), red(buff->value1));
}
