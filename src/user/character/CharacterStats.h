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

/// The stats that are all reset, copied, added and subtracted in the same way.
#define WHOLE_STATS(ROW)                                                                                 \
    ROW(hp) ROW(mp) ROW(fp) ROW(strength) ROW(intelligence) ROW(dexterity) ROW(luck)                     \
    ROW(accuracy) ROW(dodge) ROW(criticalChance) ROW(criticalDamagePoint)                                \
    ROW(attack) ROW(physicalDefense) ROW(magicalDefense)                                                 \
    ROW(minDamage) ROW(maxDamage) ROW(weaponDamage) ROW(skillBaseDamage) ROW(skillMaxDamage)             \
    ROW(ManaRegenerationBonus) ROW(FuryRegenerationBonus)                                                \
    ROW(Skill_MonsterLimitBonus) ROW(Attack_MonsterLimitBonus) /* more monsters hit by one attack */     \
    ROW(AddPotionCount)                                        /* more potions at once */                \
    ROW(JobSkillPlus)                                          /* levels of every job skill */
#define FRACTION_STATS(ROW)                                                                            \
    ROW(ManaCostReduction) ROW(FuryCostReduction) ROW(CooldownReduction)                               \
    /* shares of a stat, mostly the base block's, that Finalize adds */                                \
    ROW(HpMultipler) ROW(MpMultipler) ROW(FpMultipler)                                                 \
    ROW(StrengthMultipler) ROW(IntelligenceMultipler) ROW(DexterityMultipler) ROW(LuckMultipler)       \
    ROW(AccuracyMultipler) ROW(DodgeMultipler) ROW(CriticalDamagerMultipler) ROW(BattlePowerMultipler) \
    ROW(PhysicalDefenseMultipler) ROW(MagicalDefenseMultipler)                                         \
    ROW(MinDamageMultipler) ROW(MaxDamageMultipler) ROW(WeaponDamageMultipler)                         \
    ROW(SkillBaseDamageMultipler) ROW(SkillMaxDamageMultipler) ROW(MoveSpeedMultipler)

/// The stats from one source (items, pets, buffs ...), a sum of several sources, or the final stats of a character.
///     items.Reset(), items.ApplyOptionValue(...);
///     sum.Reset(), sum.Add({&base, &items});
///     final.Reset(), final.Finalize(sum, base, true);
class CharacterStats {
public:
    using Source = E_BATTLE_POWER_CONDITION;

    /// `ucd` provides the job and the weapon. Stats that are only a sum don't need it.
    explicit CharacterStats(Ref<UserCharacterData> ucd = {}) : baseUCD(ucd) {}
    Ref<UserCharacterData> baseUCD;

#define STAT(name) int name = 0;
    WHOLE_STATS(STAT)
#undef STAT
#define STAT(name) float name = 0;
    FRACTION_STATS(STAT)
#undef STAT
    int16_t moveSpeed = 0; // sums and Reset leave it out
    int JobSkillId = 0;
    std::array<int, 3> PetSkillPlus{}; // extra skill levels for the equipped pets
    std::vector<int> TargetSkillPlus;  // ids of skill groups; each entry adds a level
    CharacterBattlePower m_BattlePower;

    void Reset();
    void Reset(const CharacterStats& from); // copies all values, but appends TargetSkillPlus
    void Set(const CharStatusData& row);    // base values of a job at a level
    void Add(const std::vector<const CharacterStats*>& blocks);
    void Subtract(const CharacterStats& block) { Combine(block, -1); }

    /// Adds one option: a flat value if `addType` is 0, otherwise thousandths.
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

    /// Copies the sum and then calls the three functions below.
    void Finalize(const CharacterStats& sumStats, const CharacterStats& baseStat, bool bShowBattlePowerMsg);
    void ApplyMultipler(const CharacterStats& baseStat);
    float GetMultiplier() const;                             // how the job's main stat multiplies the attack
    void Finish(float multiplier, bool bShowBattlePowerMsg); // adds bonuses from the main stats

    std::string ToString() const;

private:
    void Combine(const CharacterStats& block, int sign);
    void ApplyWithWeapon(WeaponType weapon, int optionId, int rand, Source condition, bool affectBattlePower);
};
