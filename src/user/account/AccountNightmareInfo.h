#pragma once
#include "ground/core/PerHero.h"
#include "ground/net/RequestGuard.h"
#include "user/account/INightmareQuestService.h"

#include <array>
#include <map>

class GSArray;
struct Protocol;

/// The account's progress in the nightmare season: two quests, and the seeds it has earned.
class AccountNightmareInfo : public Mortal, public INightmareQuestService {
public:
    struct Quest {
        int id = 0; // negative if the quest belongs to a past period
        int condition1 = 0, condition2 = 0;
        uint8_t state = 0;
    };
    void InitData(int season, int seedCount, const std::array<Quest, 2>& open);
    void SetMorpSeedCount(int seedCount) { morphSeedCount = seedCount; }
    void ProcessNightmaerQuestInfoPacket(const GSObject& season);
    void ProcessCharQuestInfoPacket(const GSArray& progress);
    void RequestNightmareInfo();
    /// The server has started a new season. It notifies all clients at the same time, so each one waits a random time
    /// before it requests the new data.
    void OnNightmareSeasonStart(bool isNewSeason);

    Observable<std::vector<Progress>> GetInitObservable() { return onInit; }
    Observable<Change> GetQuestChangeObservable() { return onQuestChanged; }

    NightmareType GetNightmareType() const override;
    DateTime GetNextPeriodTime() const override { return nextPeriodQuestStartTime; }
    DateTime GetNextShopPeriodTime() const override { return nextPeriodShopStartTime; }
    int GetMorpSeedCount() const override { return morphSeedCount; }
    std::vector<Progress> GetProgressingInfo() const override;
    Observable<Unit> GetDayChangeObservable() override { return onDayChanged; }
    Observable<Unit> GetNMSeqChangeObservable() override { return onNightmareSeqChanged; }
    Observable<Answer> RequestGiveUpQuest(int questID) override;
    Observable<Answer> RequestAcceptQuest(int npcID, int questID) override;
    Observable<Answer> RequestClearQuest(int questID) override;
    Observable<bool> RequestNPCQuestList(int npcID) override;
    Observable<Answer> RequestWholeQuestList() override;
    std::vector<Offer> GetNPCQuestList() const override { return npcNMQuestDataList; }
    void ClearNPCQuestList() override { npcNMQuestDataList->clear(); }

private:
    using Take = std::function<void(const Record& reply)>;
    Observable<Answer> Request(const Protocol* command, Record payload, Take take);
    void TakeRefusal(const Protocol* command, const ResultCode* code);
    void TakeSeason(const Record& reply);
    void TakeReward(const Record& reply, int questID);
    Progress& SlotAt(int questPos) { return (*slots)[questPos == 1 ? 0 : 1]; }
    void SetNewQuest(int questPos, int questID);
    void Empty(int questID);
    void Tell(NMQuestChangeEvent event, int questPos, bool hasNewState = false);
    void ExpireNightmare();
    void StopPeriod();
    Routine UntilThePeriodEnds(int run);
    Routine AskLater(bool isNewSeason, float delay);

    PerAccount<int> nightmareSeq = 0; // 0 if there is no season
    PerAccount<int> morphSeedCount = 0;
    PerAccount<std::array<Progress, 2>> slots{{Progress{.questPos = 1}, Progress{.questPos = 2}}};
    bool isListening = false, doInitialSeasonSync = true;
    bool isPeriodRunning = false;
    int periodRun = 0;                 // changes with each stop, so that the old routine ends
    std::optional<Progress> nextQuest; // from the reply to the last reward request
    std::vector<std::shared_ptr<IOrvaneGoods>> gains; // the rewards in that same reply
    DateTime nextPeriodQuestStartTime, nextPeriodShopStartTime;
    Subject<> onDayChanged, onNightmareSeqChanged;
    Subject<Change> onQuestChanged;
    Subject<std::vector<Progress>> onInit;
    PerAccount<std::vector<Offer>> npcNMQuestDataList;
    std::map<const Protocol*, RequestGuard> guards;
};
