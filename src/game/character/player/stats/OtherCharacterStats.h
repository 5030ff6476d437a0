#pragma once
#include "game/character/player/stats/ACharacterStats.h"

/// Another player's stats. In the field, only the maximum HP is known; a profile has everything except house and buffs.
class CharacterManager::OtherCharacterStats final : public ACharacterStats {
public:
    explicit OtherCharacterStats(Data ucd) : ACharacterStats(std::move(ucd)) {}
    explicit OtherCharacterStats(std::shared_ptr<const CharDetailData> cdd);

    int GetMaxHP() const override { return ucd ? ucd->MaxHP() : 0; }
    int GetMaxMP() const override { return ucd ? ucd->MaxMP : 0; }
    int GetMaxFP() const override { return ucd ? ucd->MaxFP : 0; }

    /// For a profile, the battle power is the value sent by the server.
    void CalculateStats() override;
    void SetOtherPlayerBaseStat() { Emptied(StatType::Base).hp = GetMaxHP(); }
    // These change the maximum HP in the character's data.
    void ApplyOtherPlayerBuff(const BuffTimeData& buff);
    void RemoveOtherPlayerBuff(const BuffTimeData& buff);

private:
    Pets equipedPetList() const override { return ucd->UserPetList; }
    void CalculateMonsterBook() override;
    void CalculateAccountBoardStat() override;
    void CalculateGuildSkillStat() override;
    void CalculateSkillTreeStat() override;
    void CalculateHouseOptionStat() override { Emptied(StatType::HouseOption); }
    void ApplyPlusSkillLevel() override {}

    std::shared_ptr<const CharDetailData> cdd; // the profile; null for a character in the field
};
