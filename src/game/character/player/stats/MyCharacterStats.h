#pragma once
#include "game/character/player/stats/ACharacterStats.h"

class PlayerHealth;

/// The hero's stats. Each final calculation also updates the hero's data, health and skills.
class CharacterManager::MyCharacterStats final : public ACharacterStats {
public:
    MyCharacterStats(Data ucd, Ref<PlayerHealth> playerHealth);

    int GetMaxHP() const override { return RealStat().hp; }
    int GetMaxMP() const override { return RealStat().mp; }
    int GetMaxFP() const override { return RealStat().fp; }
    // The experience at which the current level and the next one begin.
    int GetCurrentLevelUpEXP() const;
    int GetNextLevelUpEXP() const;
    const CharacterStats& GetMonsterBookStat() { return Record(StatType::MonsterBook); }

    void CalculateStats() override { ReCalculateAll(); }
    /// Call when one source has changed. Shows the player a change in battle power.
    void UpdateStat(StatType type, bool bFinalize = true);
    void UpdateBaseStat() { // shows no message about battle power, as the level-up window shows the change
        Replace(StatType::Base);
        CalculateFinalStat(false);
    }

private:
    void CalculateFinalStat(bool bShowBattlePowerMsg) override;
    Pets equipedPetList() const override;
    void CalculateMonsterBook() override;
    void CalculateAccountBoardStat() override;
    void CalculateGuildSkillStat() override;
    void CalculateSkillTreeStat() override;
    void CalculateHouseOptionStat() override;
    void ApplyPlusSkillLevel() override;

    Ref<PlayerHealth> playerHealth;
};

/// The sum of all stats of the hero. If there is no hero, throws AbsentError, which ends the calling event handler.
CharacterStats& OwnStats();
