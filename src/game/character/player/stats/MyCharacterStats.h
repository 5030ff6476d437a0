#pragma once
#include "game/character/player/stats/ACharacterStats.h"

class PlayerHealth;

/// The playing character's stats. Every final calculation also reaches its data, its health and its skills.
class CharacterManager::MyCharacterStats final : public ACharacterStats {
public:
    MyCharacterStats(Data ucd, Ref<PlayerHealth> playerHealth);

    int GetMaxHP() const override { return RealStat().hp; }
    int GetMaxMP() const override { return RealStat().mp; }
    int GetMaxFP() const override { return RealStat().fp; }
    // The experience at which its level and the next begin.
    int GetCurrentLevelUpEXP() const;
    int GetNextLevelUpEXP() const;
    const CharacterStats& GetMonsterBookStat() { return Record(StatType::MonsterBook); }

    void CalculateStats() override { ReCalculateAll(); }
    /// One source has changed; the player is told of a change in battle power.
    void UpdateStat(StatType type, bool bFinalize = true);
    void UpdateBaseStat() { // the level-up window tells it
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

/// The sum of all stats of the character that is being played. Without one this throws AbsentError, which ends the
/// handler that asked.
CharacterStats& OwnStats();
