#pragma once
#include "engine/DateTime.h"
#include "engine/Observable.h"

class GSObject;
struct QuestData;
struct ResultCode;

enum class NightmareType : int { NotInProgress = 0, Black = 1, White = 2 };

/// A nightmare quest that the account is running, as it was when this was made.
struct NMQuestProgressingInfo {
    int questID = 0, questCondition1 = 0, questCondition2 = 0;
    bool isCleared = false, isExpired = false;
};

/// A quest that an NPC offers in this season.
struct NPCNMQuestData {
    virtual ~NPCNMQuestData() = default;
    int questID = 0;
    const QuestData* questData = nullptr;
    virtual bool IsProgressing() const { return false; }
    bool IsFullyCleared() const;
};

/// One of them that the account is running.
struct ProgressingNMQuestData : NPCNMQuestData {
    int condition1 = 0, condition2 = 0;
    bool isCleared = false, isExpired = false;
    bool IsProgressing() const override { return true; }
};

/// The nightmare season as windows use it. Their requests hold a plain pointer to it.
class INightmareQuestService {
public:
    using Progress = NMQuestProgressingInfo;
    using Offer = std::shared_ptr<NPCNMQuestData>;
    struct Answer {
        bool isSuccess = false;
        std::shared_ptr<GSObject> reply;
        const ResultCode* code = nullptr;
        std::optional<Progress> next; // the quest that follows a cleared one
    };

    virtual NightmareType GetNightmareType() const = 0;
    virtual DateTime GetNextPeriodTime() const = 0;
    virtual int GetMorpSeedCount() const = 0;
    virtual std::vector<Progress> GetProgressingInfo() const = 0;
    virtual Observable<Unit> GetDayChangeObservable() = 0;
    virtual Observable<Unit> GetNMSeqChangeObservable() = 0;

    virtual Observable<Answer> RequestGiveUpQuest(int questID) = 0;
    virtual Observable<Answer> RequestAcceptQuest(int npcID, int questID) = 0;
    virtual Observable<Answer> RequestClearQuest(int questID) = 0;
    virtual Observable<bool> RequestNPCQuestList(int npcID) = 0; // whether GetNPCQuestList has them now
    virtual std::vector<Offer> GetNPCQuestList() const = 0;
    virtual void ClearNPCQuestList() = 0;

protected:
    ~INightmareQuestService() = default;
};
