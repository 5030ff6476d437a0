#include "sample/server/events/Achievements.h"
#include "sample/server/field/Room.h"
#include "sample/server/shop/Packages.h"

static constexpr long long Hour = 3'600'000, Day = 24 * Hour;

static void AwaitMidnight(User& user) {
    const long long left = Day - (user.world.Now() + 9 * Hour) % Day;
    user.world.After(static_cast<double>(left) / 1000, &user, [&user] {
        user.account->Of<OwnedPackages>().StartDay();
        if (Room::Find(user)) {
            const Record news = Keys({{"2", true}});
            Achievements::Of(user).TellOfNewGroups(*news);
            user.Send(Protocol::RESULT_USER_DAILY_CALC, news);
            user.Send(Protocol::RESULT_CHAR_DAILY_CALC, Keys({}));
        }
        AwaitMidnight(user);
    });
}

ON_FIELD(Join, TellOfNewDays) {
    struct Told {
        bool is = false;
    };
    if (!std::exchange(user.Of<Told>().is, true)) AwaitMidnight(user);
}
