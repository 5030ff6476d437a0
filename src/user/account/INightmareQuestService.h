#pragma once
#include "engine/DateTime.h"
#include "engine/Observable.h"

class GSObject;
class IOrvaneGoods;
struct QuestData;
struct ResultCode;

enum class NightmareType : int { NotInProgress = 0, Black = 1, White = 2 };
enum class NMQuestClearState : uint8_t {
    None = 0,
    Clear1st = 1,
    Clear2nd = 2,
    ClearBoth = 3
}; // which conditions have been met
enum class NMQuestChangeEvent : int { Add = 0, Remove = 1, Change = 2 };

/// A copy of a nightmare quest that the account is doing.
struct NMQuestProgressingInfo {
    int questID = 0, questCondition1 = 0, questCondition2 = 0;
    bool isCleared = false, isExpired = false;
    int questPos = 0; // 1 or 2
    NMQuestClearState questState = NMQuestClearState::None;
};

/// A quest that an NPC offers this season.
struct NPCNMQuestData {
    virtual ~NPCNMQuestData() = default;
    int questID = 0;
    uint8_t questIndex = 0; // its index in the season's counts
    const QuestData* questData = nullptr;
    int clearCount = 0; // how often the account has cleared the quest in the time for which the limit applies
    virtual bool IsProgressing() const { return false; }
    bool UseDailyCount() const;
    bool UsePeriodCount() const;
    int MaxClearCount() const; // 0: no limit
    bool IsFullyCleared() const;
};

/// A quest of the NPC that the account is already doing.
struct ProgressingNMQuestData : NPCNMQuestData {
    int condition1 = 0, condition2 = 0;
    bool isCleared = false, isExpired = false;
    bool IsProgressing() const override { return true; }
};

/// The nightmare season, as used by windows. Their requests keep a plain pointer to this object, so it must outlive
/// them.
class INightmareQuestService {
public:
    using Progress = NMQuestProgressingInfo;
    using Offer = std::shared_ptr<NPCNMQuestData>;
    struct Answer {
        bool isSuccess = false;
        std::shared_ptr<GSObject> reply;
        const ResultCode* code = nullptr;
        std::optional<Progress> next; // the quest that follows the one just cleared
        std::vector<std::shared_ptr<IOrvaneGoods>> gains; // rewards for the quest just cleared
    };
    struct Change {
        NMQuestChangeEvent event{};
        Progress quest;
        bool hasNewState = false;
    };

    virtual NightmareType GetNightmareType() const = 0;
    virtual DateTime GetNextPeriodTime() const = 0;
    virtual DateTime GetNextShopPeriodTime() const { return {}; }
    virtual int GetMorpSeedCount() const = 0;
    virtual std::vector<Progress> GetProgressingInfo() const = 0; // includes quests that have expired
    virtual Observable<Unit> GetDayChangeObservable() = 0;
    virtual Observable<Unit> GetNMSeqChangeObservable() = 0;

    // These send their request when subscribed, and always give one answer. The reply is applied even if the subscriber
    // is gone.
    virtual Observable<Answer> RequestGiveUpQuest(int questID) = 0;
    virtual Observable<Answer> RequestAcceptQuest(int npcID, int questID) = 0;
    virtual Observable<Answer> RequestClearQuest(int questID) = 0;
    virtual Observable<bool> RequestNPCQuestList(int npcID) = 0; // true if GetNPCQuestList has been updated
    virtual Observable<Answer> RequestWholeQuestList();
    virtual std::vector<Offer> GetNPCQuestList() const = 0;
    virtual void ClearNPCQuestList() = 0;

    /// Reads the quests of an NPC from a reply, with the account's progress. Unknown quests are left out.
    std::vector<Offer> ReadOffers(const GSObject& npc) const;

protected:
    ~INightmareQuestService() = default;
};
