#include "sample/server/events/Achievements.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Room.h"
#include "sample/server/guild/Guilds.h"

static void AwaitMidnight(User& user) {
    const long long left = DayLength - (user.world.Now() + ZoneShift) % DayLength;
    user.world.After(static_cast<double>(left) / 1000, &user, [&user] {
        if (Room::Find(user)) {
            const Record news = Keys({{"2", true}});
            Achievements::Of(user).TellOfNewGroups(*news);
            GrantLoginRewards(user, *news);
            user.Send(Protocol::RESULT_USER_DAILY_CALC, news);
            const Record ownNews = Keys({});
            TellOfGuildQuest(user, *ownNews);
            user.Send(Protocol::RESULT_CHAR_DAILY_CALC, ownNews);
        }
        AwaitMidnight(user);
    });
}

ON_FIELD(Join, TellOfNewDays) {
    struct Told {
        bool is = false;
    };
    if (!std::exchange(user.Of<Told>().is, true)) AwaitMidnight(user);
    GreetNewDay(user); // the new day may have started during character selection
}
