#include "sample/server/shop/ProductLimits.h"

#include "ground/core/time/ServerTime.h"
#include "sample/server/quests/Nightmare.h"

namespace {

struct Counts {
    struct Count {
        int64_t period = 0;
        uint8_t used = 0;
        DAY_TYPE reset{};
    };
    std::map<std::pair<E_LIMIT_TYPE, int16_t>, Count> all;
};

/// A number that changes whenever limits with this `reset` start again, by the calendar in UTC+9. Weeks start on
/// Monday.
int64_t PeriodAt(long long now, DAY_TYPE reset) {
    const DateTime today = CommonUtil::LongToDateTime(now);
    const int64_t day = today.Ticks() / TimeSpan::PerDay;
    switch (reset) {
    case DAY_TYPE::DAY: return day;
    case DAY_TYPE::WEEK: return day / 7; // 0001-01-01 was a Monday
    case DAY_TYPE::MONTH: return today.Year() * 12 + today.Month();
    default: return 0;
    }
}

} // namespace

uint8_t& ProductLimits::Used(User& user, E_LIMIT_TYPE kind, int16_t product, DAY_TYPE reset) {
    Counts::Count& count = user.account->Of<Counts>().all[{kind, product}];
    const int64_t period = reset == DAY_TYPE::NIGHTMARE_SEASON ? NightmareSeason::Of(user.world).sequence
                                                               : PeriodAt(user.world.Now(), reset);
    if (count.period != period) count = {period, 0, reset};
    return count.used;
}

void ProductLimits::Check(User& user, E_LIMIT_TYPE kind, int16_t product, DAY_TYPE reset, int most) {
    if (most > 0 && Used(user, kind, product, reset) >= most) throw Refused{ResultCode::BUY_LIMITED};
}

COMMAND(REQUEST_ITEMSHOP_LIMIT_LIST) {
    const auto listed = std::make_shared<GSArray>();
    for (const auto& [key, count] : user.account->Of<Counts>().all)
        if (const uint8_t used = ProductLimits::Used(user, key.first, key.second, count.reset))
            listed->AddGSObject(Keys({{"1", key.second}, {"2", used}, {"3", static_cast<uint8_t>(key.first)}}));
    reply.PutGSArray("1", listed);
}
