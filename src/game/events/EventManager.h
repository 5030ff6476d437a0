#pragma once
#include "game/events/EventData.h"
#include "game/events/LoginGifts.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <array>
#include <map>
#include <optional>

struct AchieveContentType;

/// The player's way through one season of goals.
struct GoalEventInfo {
    int season = 0, id = 0; // the goal to be claimed next; negative: none is left
    int value = 0;
    bool isProgress = false;       // the season runs
    bool isConditionClear = false; // the goal is reached
};

/// What was drawn from the box of prizes.
struct BoxEventInfo {
    std::array<int16_t, 10> eventRewardCnt{}; // of each prize
    int16_t totalGachaCnt = 0;
};

/// The events, as the server last told this account.
struct KnownEvents {
    using Event = std::shared_ptr<EventData>; // an open page may outlast the list
    int curEventVer = -1;                     // none is held
    bool isInited = false;
    std::map<E_GAME_EVENT_TYPE, std::vector<Event>> EventDataList;
    std::vector<Event> SortedEventDataList; // as they stand on the board

    std::vector<GoalEventInfo> goalEventInfo; // the server holds five seasons at most
    std::optional<BoxEventInfo> boxEventInfo;
    bool isInitedBox = false;
    int maxBoxGachaCnt = 0; // the draws that empty the box
};

/// The events that the server runs, and how far the player has come in them. The event board asks for the list anew
/// each time it opens; until InitedEvent there is nothing to show.
class EventManager : public SingletonGameObject<EventManager>, public OfAccount<KnownEvents>, public LoginGifts {
public:
    using AfterWork = std::function<void()>;

    // The list.

    void Init(bool ignoreExtraData = false, AfterWork afterAction = {}); // forgets it, then asks
    /// `afterAction` runs whatever becomes of it. Extra data are the player's state: boxes and scores.
    void RequestEventList(bool ignoreExtraData, AfterWork afterAction, int eventVer);
    void ClearAllList();
    void ClearEventList();
    void CreateSortedEventDataListByPos();
    void HideNewIcon(const Event& data) { data->isConditionClear = false; }

    Signal<> InitedEvent;

    // Goals.

    void ClearGoalEvents() { goalEventInfo.clear(); }
    void CreateGoalEventAndSetInProgress(bool isProgress);
    void SetGoalEventInfo(int idx, int season, int eventid, int value);
    /// For whoever did what a goal may count.
    void CheckGoalEventCount(const AchieveContentType* type, int addCount);
    void RequestGoalEventReward(const GoalEventInfo& info);
    bool isRequestProtocol() const { return !goalClaim.IsOpen(); }
    Signal<int, int> GetRewardGoalEvent; // the claimed goal and the next; its slot then holds the next

    // The box of prizes.

    int CalcualteMaxBoxGachaCnt() const;
    /// One draw. Without a box, or with an empty one, nothing happens and nothing is told.
    void RequestBoxGacha(std::vector<int64_t> ticketTempKeys, int16_t useCnt, std::function<void(bool)> afterWork);
    Signal<> OnRefreshBoxGacha;

    // Scores.

    StepByStepEvent paybackEvent{E_GAME_EVENT_TYPE::Payback};
    StepByStepEvent blueDiaPaybackEvent{E_GAME_EVENT_TYPE::BlueDiaPayback};
    StepByStepEvent accumulatedChargeEvent{E_GAME_EVENT_TYPE::AccumulatedCharge};

    void OnWake() override;

private:
    void TakeEventList(const GSObject& reply);
    void TakeGoalReward(int claimed, const GSObject& reply);
    void TakeBoxPrize(int64_t ticket, int16_t useCnt, const GSObject& reply);
    void CheckGoalEventNewIcon();
    const struct AchieveDatas* GoalOf(const GoalEventInfo& info) const; // null unless it is in progress

    RequestGuard goalClaim, boxDraw;
};
