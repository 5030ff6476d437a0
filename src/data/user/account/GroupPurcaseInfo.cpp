#include "data/user/account/GroupPurcaseInfo.h"

#include "core/time/GlobalDispatchTimer.h"
#include "hud/InducingObject.h"

GroupPurcaseInfo::GroupPurcaseInfo(bool isSeasonValid, int seasonId, DateTime end) : isSeasonValid(isSeasonValid) {
    if (isSeasonValid) currentSeasonId = seasonId, endTime = end;
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::GROUP_PURCHASE, IsSeasonValid());
    if (IsSeasonValid())
        GlobalDispatchTimer::Instance()->PushTimerJob(
            [] { InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::GROUP_PURCHASE); }, endTime, this);
}
