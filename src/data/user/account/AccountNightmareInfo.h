#pragma once
#include "engine/Pending.h"
#include <array>
#include <cstdint>

class GSArray;
class GSObject;

enum class NightmareType : int { NotInProgress = 0, Black = 1, White = 2 };

/// The account's part in the nightmare season.
class AccountNightmareInfo {
public:
    struct Quest {
        int id = 0, condition1 = 0, condition2 = 0;
        uint8_t state = 0;
    };
    int sequence = 0;
    std::array<Quest, 2> quests;
    void InitData(int season, int seedCount, const std::array<Quest, 2>& open) {
        sequence = season, morphSeedCount = seedCount, quests = open;
    }

    NightmareType GetNightmareType() const { return PENDING("nightmare seasons", NightmareType::NotInProgress); }
    int GetMorpSeedCount() const { return morphSeedCount; }
    void SetMorpSeedCount(int seedCount) { morphSeedCount = seedCount; }
    void ProcessNightmaerQuestInfoPacket(const GSObject& quests) { PENDING("nightmare quests"); }
    void ProcessCharQuestInfoPacket(const GSArray& quests) { PENDING("nightmare quests"); }

private:
    int morphSeedCount = 0;
};
