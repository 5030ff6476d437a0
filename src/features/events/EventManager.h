#pragma once
#include "engine/Pending.h"
#include "ground/core/Singleton.h"

/// The events that are running.
class EventManager : public SingletonGameObject<EventManager> {
public:
    void ClearGoalEvents() { PENDING("goal events"); }
    void CreateGoalEventAndSetInProgress(bool inProgress) { PENDING("goal events"); }
    void SetGoalEventInfo(int index, int season, int eventid, int value) { PENDING("goal events"); }
    void CheckGoalEventCount(const struct AchieveContentType* type, int addCount) { PENDING("goal events"); }
    void MarkLoginBonusReward() { PENDING("the login bonus"); }
    bool CheckLoginBonusReward() const { return PENDING("the login bonus", false); }
    void MarkAllocEventReward() { PENDING("the allocation event"); }
    bool CheckAllocEventReward() const { return PENDING("the allocation event", false); }
};
