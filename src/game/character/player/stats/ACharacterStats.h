#pragma once
#include "game/character/player/CharacterManager.h"
#include "user/character/CharacterStats.h"

#include <span>

class SkillTreePageList;
struct HouseOptionData;

/// Calculates a character's stats: one record per source, their sum, and from that the final record.
class CharacterManager::ACharacterStats {
public:
    /// PassiveSkill stays empty; Final is the sum of the others.
    enum class StatType : int {
        Base, Item, Pet, Buff, MonsterBook, PassiveSkill, Account, PrefixName, SkillTree, GuildSkill, HouseOption,
        Health, MarryRing, CostumeBook, Final,
    };

    virtual ~ACharacterStats() = default;

    /// Always returns the same object, so you can listen to changes of its battle power.
    CharacterStats& RealStat() { return realStat; }
    const CharacterStats& RealStat() const { return realStat; }
    int LastBattlePower() const { return lastBattlePower; } // the attack value of the last final calculation
    Signal<> OnFinalize;

    virtual int GetMaxHP() const = 0;
    virtual int GetMaxMP() const = 0;
    virtual int GetMaxFP() const = 0;
    virtual void CalculateStats() = 0;
    void UpdateBuffStat() {
        Replace(StatType::Buff);
        CalculateFinalStat(false);
    }
    /// How many of the hero's pets belong to this set.
    static int CalculateSetPetCount(int setID);

protected:
    using Pets = std::span<const std::shared_ptr<UserPetData>>;

    explicit ACharacterStats(Data ucd);
    CharacterStats& Record(StatType type) { return stats[static_cast<size_t>(type)]; }
    CharacterStats& Emptied(StatType type) {
        Record(type).Reset();
        return Record(type);
    }

    void ReCalculateAll();
    /// Recalculates one source and updates the sum, but not the final record.
    void Replace(StatType source);
    virtual void CalculateFinalStat(bool bShowBattlePowerMsg);
    void ApplyBattlePower(int nBattlePower) { realStat.m_BattlePower.Finish(nBattlePower, false); }

    // Implemented separately for the hero and for other players, whose data is in different places.
    virtual Pets equipedPetList() const = 0;
    virtual void CalculateMonsterBook() = 0;
    virtual void CalculateAccountBoardStat() = 0;
    virtual void CalculateGuildSkillStat() = 0;
    virtual void CalculateSkillTreeStat() = 0;
    virtual void CalculateHouseOptionStat() = 0;
    virtual void ApplyPlusSkillLevel() = 0;

    // Each of these recalculates only its own record (StatSources.cpp).
    void CalculateAccountBoardStat(std::span<const int> accBoardArr);
    void CalculateSkillTreeStat(const SkillTreePageList* TargetPageList);
    void CalculateGuildSkillStat(std::span<const GuildSkillData* const> guildSkills);
    void CaculateHouseOptionStat(const HouseOptionData* Data);

    const Data ucd;
    const CharStatusData *currentLevelData = nullptr, *nextLevelData = nullptr; // at the last level, both are the same

private:
    void Calculate(StatType source);
    void AddStats();
    void SetBaseStat();
    void CalculateEquipStat();
    void CalculatePetStat();
    void CalculateBuffStat();
    void CalcuateCallNameStat();
    void CalculateHealthOptionStat();
    void CalculateCostumeBookOptionStat();
    void CalculateMarryRingOptionStat();

    std::array<CharacterStats, static_cast<size_t>(StatType::Final) + 1> stats;
    CharacterStats realStat;
    int lastBattlePower = 0;
};
