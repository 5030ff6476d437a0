/*
 * Stores the season if it is valid, sets the badge to match, and leaves it to a timer job to turn
 * the badge off.
 */
#include "user/account/GroupPurcaseInfo.h"

#include "ground/core/time/GlobalDispatchTimer.h"
#include "user/badges/InducingObject.h"

GroupPurcaseInfo::GroupPurcaseInfo(bool isSeasonValid, int seasonId, DateTime end) : isSeasonValid(isSeasonValid) {
    if (isSeasonValid) {
        currentSeasonId = seasonId;
        endTime = end;
    }
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::GROUP_PURCHASE, IsSeasonValid());
    // Also checks the end time, so a season that is already over gets no job with a negative
    // delay.
    if (IsSeasonValid())
        GlobalDispatchTimer::Instance()->PushTimerJob(
            [] { InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::GROUP_PURCHASE); }, endTime - DateTime::UtcNow(),
            this);
}
