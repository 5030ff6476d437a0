#pragma once
#include "game/events/EventData.h"
#include "game/events/LoginGifts.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <array>
#include <map>
#include <optional>

struct AchieveContentType;

/// The player's progress in one season of goals.
struct GoalEventInfo {
    int season = 0, id = 0; // id: next goal to claim; negative if none are left
    int value = 0;
    bool isProgress = false;       // whether the season is running
    bool isConditionClear = false; // whether the goal is reached
};

/// What the player has drawn from the box of prizes.
struct BoxEventInfo {
    std::array<int16_t, 10> eventRewardCnt{}; // how often each prize was drawn
    int16_t totalGachaCnt = 0;
};

/// The account's events, as last sent by the server.
struct KnownEvents {
    // shared, as an open page may still use an event after the list has changed
    using Event = std::shared_ptr<EventData>;
    int curEventVer = -1; // -1: no list loaded
    bool isInited = false;
    std::map<E_GAME_EVENT_TYPE, std::vector<Event>> EventDataList;
    std::vector<Event> SortedEventDataList; // in the order of the event board

    std::vector<GoalEventInfo> goalEventInfo; // the server supports at most five seasons
    std::optional<BoxEventInfo> boxEventInfo;
    bool isInitedBox = false;
    int maxBoxGachaCnt = 0; // number of draws that empty the box
};

/// The events that the server is running, and the player's progress. The event board requests the list each time it
/// opens; there is nothing to show until InitedEvent is raised.
class EventManager : public SingletonGameObject<EventManager>, public OfAccount<KnownEvents>, public LoginGifts {
public:
    using AfterWork = std::function<void()>;

    // The list.

    void Init(bool ignoreExtraData = false, AfterWork afterAction = {}); // clears the list and requests it again
    /// `afterAction` is always called, even after an error. The "extra data" is the player's progress: boxes and
    /// scores.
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
    /// Call whenever something happens that an event's goal may count.
    void CheckGoalEventCount(const AchieveContentType* type, int addCount);
    void RequestGoalEventReward(const GoalEventInfo& info);
    bool isRequestProtocol() const { return !goalClaim.IsOpen(); }
    Signal<int, int> GetRewardGoalEvent; // passes the claimed goal and the next one, before the list is updated

    // The box of prizes.

    int CalcualteMaxBoxGachaCnt() const;
    /// Draws one prize. Does nothing without a ticket, or if there is no box or it is empty.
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
    const struct AchieveDatas* GoalOf(const GoalEventInfo& info) const; // null if the goal's season isn't running

    RequestGuard goalClaim, boxDraw;
};
