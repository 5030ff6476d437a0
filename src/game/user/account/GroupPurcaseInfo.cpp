#include "game/user/account/GroupPurcaseInfo.h"

#include "game/hud/InducingObject.h"
#include "ground/core/time/GlobalDispatchTimer.h"

GroupPurcaseInfo::GroupPurcaseInfo(bool isSeasonValid, int seasonId, DateTime end) : isSeasonValid(isSeasonValid) {
    if (isSeasonValid) {
        currentSeasonId = seasonId;
        endTime = end;
    }
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::GROUP_PURCHASE, IsSeasonValid());
    if (IsSeasonValid())
        GlobalDispatchTimer::Instance()->PushTimerJob(
            [] { InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::GROUP_PURCHASE); }, endTime - DateTime::UtcNow(),
            this);
}
