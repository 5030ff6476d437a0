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
}; // which conditions are met
enum class NMQuestChangeEvent : int { Add = 0, Remove = 1, Change = 2 };

/// A nightmare quest that the account is running, as it was when this was made.
struct NMQuestProgressingInfo {
    int questID = 0, questCondition1 = 0, questCondition2 = 0;
    bool isCleared = false, isExpired = false;
    int questPos = 0; // 1 or 2
    NMQuestClearState questState = NMQuestClearState::None;
};

/// A quest that an NPC offers in this season.
struct NPCNMQuestData {
    virtual ~NPCNMQuestData() = default;
    int questID = 0;
    uint8_t questIndex = 0; // its place in the season's counts
    const QuestData* questData = nullptr;
    int clearCount = 0; // of the account, in the counting period
    virtual bool IsProgressing() const { return false; }
    bool UseDailyCount() const;
    bool UsePeriodCount() const;
    int MaxClearCount() const; // 0 for as often as one likes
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
        std::vector<std::shared_ptr<IOrvaneGoods>> gains; // what that one has brought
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
    virtual std::vector<Progress> GetProgressingInfo() const = 0; // expired ones too
    virtual Observable<Unit> GetDayChangeObservable() = 0;
    virtual Observable<Unit> GetNMSeqChangeObservable() = 0;

    // These send when they are subscribed, and always answer once. What a reply says holds even if nobody listens any
    // more.
    virtual Observable<Answer> RequestGiveUpQuest(int questID) = 0;
    virtual Observable<Answer> RequestAcceptQuest(int npcID, int questID) = 0;
    virtual Observable<Answer> RequestClearQuest(int questID) = 0;
    virtual Observable<bool> RequestNPCQuestList(int npcID) = 0; // whether GetNPCQuestList has them now
    virtual Observable<Answer> RequestWholeQuestList();
    virtual std::vector<Offer> GetNPCQuestList() const = 0;
    virtual void ClearNPCQuestList() = 0;

    /// An NPC's quests as a reply lists them, with what the account has done of each. Unknown quests are left out.
    std::vector<Offer> ReadOffers(const GSObject& npc) const;

protected:
    ~INightmareQuestService() = default;
};
