#include "sample/server/events/RestPoints.h"

#include "ground/data/tables/jobs/CharStatusData.h"
#include "sample/server/Basis.h"
#include "sample/server/events/Happened.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/field/fight/Rewards.h"

RestPoints& RestPoints::Of(User& user) {
    RestPoints& own = user.account->Of<RestPoints>();
    const long long today = ServerDay(user.world);
    if (std::exchange(own.day, today) != today) own.takenToday = 0;
    return own;
}

ON_ENTER(GrowRestPoints) {
    RestPoints& own = RestPoints::Of(user);
    if (own.leftAt == 0) return;
    const long long minutes = (user.world.Now() - own.leftAt) / 60'000;
    own.points =
        static_cast<int16_t>(std::min<long long>(own.points + minutes, Basis(BasisType::REST_REWARD_POINT_MAX)));
    own.leftAt = 0;
}
ON_LEAVE(StartToRest) {
    if (user.account) RestPoints::Of(user).leftAt = user.world.Now();
}

COMMAND(RESULT_GET_REST_REWARD) {
    constexpr uint8_t elly = 1;
    RestPoints& own = RestPoints::Of(user);
    const int points = std::min<int>(own.points, Basis(BasisType::REST_REWARD_DAY_POINT_MAX) - own.takenToday);
    if (points < Basis(BasisType::REST_REWARD_POINT_MIN)) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    own.points = static_cast<int16_t>(own.points - points);
    own.takenToday = static_cast<int16_t>(own.takenToday + points);

    const CharStatusData& status = PlayedBy(user).Status();
    const auto worth = [&](int most) {
        return static_cast<int>(int64_t{points} * most / Basis(BasisType::REST_REWARD_POINT_MAX));
    };
    const bool asElly = request.GetByte("1") == elly;
    const int gold = asElly ? worth(status.rest_max_elly) : 0, exp = asElly ? 0 : worth(status.rest_max_exp);
    if (gold) EarnGold(user, gold);
    reply.PutInt("1", gold);
    reply.PutInt("e", exp);
    if (exp) GainExp(user, exp, reply);
}

/// Only for ./play: the points open a window at the join, which would disturb tests.
VETERAN(GiveRest) {
    if (user.world.Of<VeteransOnly>().on) RestPoints::Of(user).points = 800;
}
