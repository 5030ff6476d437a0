#pragma once
#include "engine/Pending.h"
#include "game/user/account/INightmareQuestService.h"

#include <array>
#include <cstdint>

class GSArray;
class GSObject;

/// The account's part in the nightmare season.
class AccountNightmareInfo : public INightmareQuestService {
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

    NightmareType GetNightmareType() const override { return PENDING("nightmare seasons", NightmareType::NotInProgress); }
    int GetMorpSeedCount() const override { return morphSeedCount; }
    void SetMorpSeedCount(int seedCount) { morphSeedCount = seedCount; }
    void ProcessNightmaerQuestInfoPacket(const GSObject& quests) { PENDING("nightmare quests"); }
    void ProcessCharQuestInfoPacket(const GSArray& quests) { PENDING("nightmare quests"); }

    DateTime GetNextPeriodTime() const override;
    std::vector<Progress> GetProgressingInfo() const override;
    Observable<Unit> GetDayChangeObservable() override;
    Observable<Unit> GetNMSeqChangeObservable() override;
    Observable<Answer> RequestGiveUpQuest(int questID) override;
    Observable<Answer> RequestAcceptQuest(int npcID, int questID) override;
    Observable<Answer> RequestClearQuest(int questID) override;
    Observable<bool> RequestNPCQuestList(int npcID) override;
    std::vector<Offer> GetNPCQuestList() const override;
    void ClearNPCQuestList() override;

private:
    int morphSeedCount = 0;
};
