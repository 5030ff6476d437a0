#pragma once
#include "ground/core/ValueSets.h"

#include <array>
#include <cstdint>
#include <string>

struct GlobalMobData;
struct OptionGameData;
struct PetBookData_DB;
struct SkillData;
struct Tier;

/// What a pet can be used for. Its row can forbid each of these; the bits can be combined.
enum class ContentLockFlag : int {
    Equipable = 1, Enchantable = 2, SkillEnchantable = 4, Evolvable = 8, SuperEvolvable = 16,
    PetEquipmentEquipable = 32, MyRoomArrangementable = 64, MyRoomUpgradable = 128, UpgradeMaterialable = 256,
    SkillUpgradeMaterialable = 512,
};

/// One kind of pet.
struct PetGameData {
    PetGameData() = default;
    explicit PetGameData(const PetBookData_DB& row);

    int m_nId;
    std::string m_strName;
    int m_nNameId;
    int m_nGroupId; // the same for all grades of a pet
    int16_t m_nJobBaseType, m_nGrade;
    int16_t m_nBundleGroupId; // only for GetIcon(): slots show the icon of m_MobData
    int m_nMonsterId;
    const GlobalMobData* m_MobData; // null if the model is unknown
    float m_fPetScale;
    int16_t m_nMaxLevel, m_nSkill_Id;
    const SkillData* m_SkillData; // null if the skill is unknown
    uint8_t m_nAttributeType;
    int m_nDamage_Default, m_nDamage_Max, m_nMagicDefence_Default, m_nMagicDefence_Max;

    // Bonuses for the owner's weapon and against monsters. If add_type is 0, the bonus is a fixed damage, otherwise
    // thousandths.
    uint8_t m_nWeaponType, weapon_type_add_type;
    int weapon_type_add_dmg, weapon_type_add_dmg_power;
    uint8_t m_nWeaponType_1;
    int weapon_type_add_dmg_1, weapon_type_add_dmg_power_1;
    uint8_t m_nMonsterType, monster_type_add_type;
    int monster_type_add_dmg;

    std::array<const OptionGameData*, 2> m_OptionList; // a placeholder if there is no option
    std::array<bool, 2> IsValidOption;
    int m_nNextComboPetId, m_nNextComboDamage;
    int16_t m_nNextComboOption; // id of a buff
    int m_nUpradePetId;         // the pet that it evolves or transcends into
    std::array<int, 5> m_nEvolveMatterialList;
    int m_nDropId, m_nSellPrice;
    int m_nSkill_Mat_Exp, m_nLevel_Mat_Exp; // experience that the pet gives as a material
    int m_nExpTableId;
    uint8_t not_consumer;
    int m_nSetTableId;
    uint8_t m_nShowablePetBook;
    uint8_t rune_default_count, rune_rand_count, rune_unlock_count, rune_prob1, rune_prob2_over;
    int m_nEffectGroupId;
    std::array<int, 5> m_nDropMapList;
    int m_nSoundGroupId, m_nBattlePower, m_nCustomFakeWeapon;
    int m_group_id, m_nMinPay, m_nMaxPay; // for the market
    int contentsLimitInfo;
    const ::Tier* Tier;

    JobBaseType m_eJobBaseType() const { return JobBaseType{m_nJobBaseType}; }
    WeaponType m_eWeaponType() const { return WeaponType{m_nWeaponType}; }
    WeaponType m_eWeaponType_1() const { return WeaponType{m_nWeaponType_1}; }
    AttributeType m_eAttributeType() const { return AttributeType{m_nAttributeType}; }
    MonsterType m_eMonsterType() const { return MonsterType{m_nMonsterType}; }
    bool IsJobPet() const { return m_nJobBaseType > 0; }
    bool IsTrans() const; // transcended: can exceed the normal maximum level

    // The bonuses in whole percent, and a word that describes the size of a weapon bonus.
    int m_nWeaponBonusPercent() const;
    int m_nWeaponBonusPercent_1() const;
    int m_nMonsterBonusPercent() const;
    std::string m_strWeaponBonusString() const;
    std::string m_strWeaponBonusString_1() const;

    // What the pet is strong against.
    AttributeType m_eVictimAttributeType() const;
    MonsterType m_eVictimMonsterType() const;

    std::string m_sComboBuffOption() const; // description of the combo buff; empty if there is none
    /// False only if all bits of the flag are locked.
    bool Can(ContentLockFlag flag) const { return (~contentsLimitInfo & static_cast<int>(flag)) != 0; }
};
