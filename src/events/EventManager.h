/*
 * Gives callers a single shared object for goal events; its methods are PENDING calls and it holds
 * no state itself.
 */
#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// The events that are running.
class EventManager : public SingletonGameObject<EventManager> {
public:
    void ClearGoalEvents() { PENDING("goal events"); }
    void CreateGoalEventAndSetInProgress(bool inProgress) { PENDING("goal events"); }
    void SetGoalEventInfo(int index, int season, int eventid, int value) { PENDING("goal events"); }
};
