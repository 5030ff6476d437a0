#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/market/Market.h"
#include "sample/server/marriage/Marriages.h"
#include "sample/server/shop/GroupPurchase.h"
#include "sample/server/shop/Packages.h"
#include "sample/server/social/Chat.h"
#include "tests/playable/week/Week.h"
#include "user/badges/InducingObject.h"

namespace {

using W = UIControlType;
using testing::ElementsAreArray;

class WeekTest : public Week {
protected:
    size_t Letters() {
        size_t count = 0;
        OnServer([&](::User& user) { count = user.account->Of<Mailbox>().letters.size(); });
        return count;
    }
    void Show(const std::string& day, const UIControlType* type, std::initializer_list<const char*> taps) {
        OrvaneUIManager::OpenUIControl(type);
        Wait(1);
        for (const char* tap : taps) {
            TryTap(tap);
            Wait(1);
            std::cout << day << " " << tap << ": " << testing::PrintToString(Shown()) << std::endl;
            Picture("week-" + day + "-" + tap);
        }
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.5);
    }
    void Look(const std::string& day) {
        std::cout << day << ": " << testing::PrintToString(Greetings()) << std::endl;
        Show(day, W::GAME_POPUP_EXCHANGE, {"Sell", "Sold"});
        Show(day, W::WINDOW_GUILD_PARTICIPANT, {"Crop", "Quests"});
        Show(day, W::WINDOW_PACKAGESHOP, {"Daily", "Limited"});
        Show(day, W::GAME_POPUP_MAIL, {"Gift"});
        ExpectSamePossessions();
    }
};

// The day begins nine hours ahead of UTC for the server, and at midnight for the phone.
TEST_F(WeekTest, EachDayGreetsOnce) {
    const std::string offers = "HotPackageUI", board = "AttendanceUI", rest = "RestRewardUI", bonus = "DailyBonusUI",
                      season = "AllocationEventUI";
    Join({.name = "Rowan", .level = 12, .dailyGifts = true});
    EXPECT_THAT(Greetings(), ElementsAreArray({offers, board, bonus, season}));
    EXPECT_EQ(Letters(), 3u);

    const struct {
        const char* when;
        double hours;
        End end;
        std::vector<std::string> greetings;
        size_t letters;
    } days[] = {
        {"an hour later", 1, End::Closed, {offers}, 3},
        {"another hour later, after a crash", 1, End::Killed, {offers}, 3},
        {"over the server's midnight", 2, End::Closed, {offers, board, bonus, season}, 6},
        {"over the phone's", 8, End::Closed, {offers, rest}, 6},
        {"after a day without the game", 48, End::Closed, {offers, board, rest, bonus, season}, 9},
        {"the next day, after a crash", 24, End::Killed, {board, rest, bonus, season}, 12},
    };
    for (const auto& day : days) {
        SCOPED_TRACE(day.when);
        Sleep(day.hours, day.end);
        PlayOn();
        EXPECT_THAT(Greetings(), ElementsAreArray(day.greetings));
        EXPECT_EQ(Letters(), day.letters);
        ExpectSamePossessions();
    }
}

TEST_F(WeekTest, Trial) {
    Hero hero = Veteran();
    Join(hero);
    {
        FieldBot isa(server, {.name = "Isa", .gender = 2, .level = 40});
        OnServer([&](::User& user) {
            OwnedCharacter& own = PlayedBy(user);
            Guilds::In(user.world).Found(user.world, own.cid, "Owls", GuildEmblem(), "Come in!").crop = ServerCrop{.id = 1, .season = 1, .endsAt = user.world.Now() + 40 * 3'600'000LL};
            Marriages::In(user.world).Engage(user.world, own.cid, isa.cid, 43001);
            user.world.Of<Friendships>().Begin(own.cid, isa.cid);
            for (const int price : {5, 900}) {
                Market::Listing listing{.seller = user.account, .kind = E_GIFT_TYPE::ITEM, .price = price};
                listing.item = own.Give(user.world, 4001, 5);
                user.world.Of<Market>().Add(user.world, listing);
            }
            OwnedPackages::Of(user).days = 1;
            OwnedPackages::Of(user).lastDay = 3;
            StartLimitedOffer(user, 402, 30);
            BanFromChat(user, 30 * 3'600'000LL);
        });
    }
    Look("1");
    for (const int days : {1, 1, 2, 11}) {
        Sleep(days * 24);
        PlayOn();
        Look("+" + std::to_string(days));
    }
}

} // namespace
