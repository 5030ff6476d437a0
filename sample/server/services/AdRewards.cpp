#include "sample/server/services/AdRewards.h"

#include "sample/files/SampleTables.h"
#include "sample/server/events/ServerDay.h"

static constexpr long long Minute = 60'000;

static std::map<AdRewardType, AdReward::Function>& AdRewards() {
    static std::map<AdRewardType, AdReward::Function> all;
    return all;
}
AdReward::AdReward(AdRewardType type, Function function) { AdRewards().emplace(type, function); }

namespace {

struct WatchedAds {
    struct Kind {
        int today = 0;
        long long last = 0;
    };
    std::map<AdRewardType, Kind> kinds;
    long long day = 0;

    static WatchedAds& Of(User& user) {
        WatchedAds& own = user.account->Of<WatchedAds>();
        const long long today = ServerDay(user.world);
        if (std::exchange(own.day, today) != today)
            for (auto& [type, kind] : own.kinds) kind.today = 0;
        return own;
    }
};

} // namespace

COMMAND(REQUEST_ADVERTISEMENT_INFO) {
    WatchedAds& own = WatchedAds::Of(user);
    const auto list = std::make_shared<GSArray>();
    for (const auto& [type, function] : AdRewards()) {
        const WatchedAds::Kind& kind = own.kinds[type];
        list->AddGSObject(Keys({{"1", static_cast<uint8_t>(type)}, {"2", kind.today}, {"3", int64_t{kind.last}}}));
    }
    reply.PutGSArray("1", list);
}

COMMAND(REQUEST_ADVERTISEMENT_REWARD) {
    const AdRewardType type{request.GetByte("1")};
    const auto reward = AdRewards().find(type);
    const auto* row = SampleTable<&AdvertisementData::type>("AdvertisementData").Find(static_cast<int>(type));
    if (reward == AdRewards().end() || !row) throw Refused{ResultCode::NOT_EXISTS};
    WatchedAds::Kind& kind = WatchedAds::Of(user).kinds[type];
    if (row->daily_quota > 0 && kind.today >= row->daily_quota) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    if (user.world.Now() < kind.last + row->interval_min * Minute) throw Refused{ResultCode::LEFT_COOL_TIME};
    const auto given = std::make_shared<GSObject>();
    reward->second(user, row->value, *given);
    kind.today++;
    kind.last = user.world.Now();
    reply.PutGSObject("1", given);
    reply.PutLong("2", row->interval_min * Minute);
}
