#pragma once
#include "ground/data/tables/events/CostumeBookRewardData.h"
#include "ground/data/tables/jobs/HealthData.h"
#include "user/character/CharacterBattlePower.h"

class UserCharacterData;
struct AccountBoradData;
struct BuffTimeData;
struct CharStatusData;
struct GuildSkillData;
struct MonsterBookData;
struct OptionGameData;

/// The whole numbers and the fractions of CharacterStats that are cleared, copied, added and taken off alike.
#define WHOLE_STATS(ROW)                                                                                 \
    ROW(hp) ROW(mp) ROW(fp) ROW(strength) ROW(intelligence) ROW(dexterity) ROW(luck)                     \
    ROW(accuracy) ROW(dodge) ROW(criticalChance) ROW(criticalDamagePoint)                                \
    ROW(attack) ROW(physicalDefense) ROW(magicalDefense)                                                 \
    ROW(minDamage) ROW(maxDamage) ROW(weaponDamage) ROW(skillBaseDamage) ROW(skillMaxDamage)             \
    ROW(ManaRegenerationBonus) ROW(FuryRegenerationBonus)                                                \
    ROW(Skill_MonsterLimitBonus) ROW(Attack_MonsterLimitBonus) /* more monsters that one blow may hit */ \
    ROW(AddPotionCount)                                        /* more potions at once */                \
    ROW(JobSkillPlus)                                          /* levels of every job skill */
#define FRACTION_STATS(ROW)                                                                            \
    ROW(ManaCostReduction) ROW(FuryCostReduction) ROW(CooldownReduction)                               \
    /* shares of the base block's stat that Finalize adds; 0 is no bonus */                            \
    ROW(HpMultipler) ROW(MpMultipler) ROW(FpMultipler)                                                 \
    ROW(StrengthMultipler) ROW(IntelligenceMultipler) ROW(DexterityMultipler) ROW(LuckMultipler)       \
    ROW(AccuracyMultipler) ROW(DodgeMultipler) ROW(CriticalDamagerMultipler) ROW(BattlePowerMultipler) \
    ROW(PhysicalDefenseMultipler) ROW(MagicalDefenseMultipler)                                         \
    ROW(MinDamageMultipler) ROW(MaxDamageMultipler) ROW(WeaponDamageMultipler)                         \
    ROW(SkillBaseDamageMultipler) ROW(SkillMaxDamageMultipler) ROW(MoveSpeedMultipler)

/// The stats of one source (items, pets, buffs ...), a sum of such blocks, or a character's final figures.
///     items.Reset(), items.ApplyOptionValue(...);
///     sum.Reset(), sum.Add({&base, &items});
///     final.Reset(), final.Finalize(sum, base, true);
class CharacterStats {
public:
    using Source = E_BATTLE_POWER_CONDITION;

    /// The character gives the job and the worn weapon; a mere sum needs none.
    explicit CharacterStats(Ref<UserCharacterData> ucd = {}) : baseUCD(ucd) {}
    Ref<UserCharacterData> baseUCD;

#define STAT(name) int name = 0;
    WHOLE_STATS(STAT)
#undef STAT
#define STAT(name) float name = 0;
    FRACTION_STATS(STAT)
#undef STAT
    int16_t moveSpeed = 0; // stays in the block that an option put it in, even through Reset
    int JobSkillId = 0;
    std::array<int, 3> PetSkillPlus{}; // skill levels of the equipped pets
    std::vector<int> TargetSkillPlus;  // skill groups; each entry is a level
    CharacterBattlePower m_BattlePower;

    void Reset();
    void Reset(const CharacterStats& from); // but TargetSkillPlus is appended
    void Set(const CharStatusData& row);    // what a job has at a level
    void Add(const std::vector<const CharacterStats*>& blocks);
    void Subtract(const CharacterStats& block) { Combine(block, -1); }

    /// One option: flat where `addType` is 0, else in thousandths.
    void ApplyOptionValue(OptionType type, int addType, int value, Source condition, int nExtra = 0,
                          int baseDefault = 0, int baseRand = 0, bool affectBattlePower = true);
    void ApplyOptionValue(const OptionGameData& dat, Source condition, int rand, bool affectBattlePower = true);
    void ApplyOptionValue(const AccountBoradData& circle);
    void ApplyOptionValue(const GuildSkillData& skill);
    void ApplyOptionValue(const BuffTimeData& buff, bool isAdd);
    void ApplyOptionValue(const MonsterBookData& entry, int successCount);
    void ApplyOptionValueFromHealthBuff(const HealthData::Buff& buff);
    void ApplyOptionValueFromPuzzleOption(const OptionGameData& option, int value);
    void ApplyOptionValueFromCostumeBook(const CostumeBookRewardData::Buff& buff);

    /// Takes the sum, then the three steps below.
    void Finalize(const CharacterStats& sumStats, const CharacterStats& baseStat, bool bShowBattlePowerMsg);
    void ApplyMultipler(const CharacterStats& baseStat);
    float GetMultiplier() const;                             // of the attack, by the job's main stat
    void Finish(float multiplier, bool bShowBattlePowerMsg); // adds what the main stats give

    std::string ToString() const;

private:
    void Combine(const CharacterStats& block, int sign);
    void ApplyWithWeapon(WeaponType weapon, int optionId, int rand, Source condition, bool affectBattlePower);
};
