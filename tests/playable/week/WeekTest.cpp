#include "features/shop/package/ShopRoutes.h"
#include "game/friends/FriendManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/dungeon/PartyTickets.h"
#include "sample/server/dungeon/ResourceDungeons.h"
#include "sample/server/events/EventBoard.h"
#include "sample/server/events/HotTime.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/market/Market.h"
#include "sample/server/marriage/Marriages.h"
#include "sample/server/quests/DailyMissions.h"
#include "sample/server/shop/GroupPurchase.h"
#include "sample/server/shop/Packages.h"
#include "sample/server/social/FriendPoints.h"
#include "tests/playable/week/Week.h"
#include "user/account/AccountDataManager.h"
#include "user/character/UserCharacterData.h"
#include "user/records/DCharSimpleInfo.h"

namespace {

using W = UIControlType;
using testing::Contains, testing::ElementsAreArray, testing::HasSubstr, testing::Not;
constexpr long long Hour = 3'600'000;

class WeekTest : public Week {
protected:
    size_t Letters() {
        size_t count = 0;
        OnServer([&](::User& user) { count = user.account->Of<Mailbox>().letters.size(); });
        return count;
    }
    /// Opens a window at this tab and returns its texts.
    std::string Page(const UIControlType* window, const char* tab) {
        OrvaneUIManager::OpenUIControl(window);
        Wait(1);
        std::string text = TryTap(tab) ? "" : "no such tab";
        Wait(1);
        for (const std::string& each : Shown()) text += each + " | ";
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.5);
        return text;
    }
};

// The server's day begins at midnight in UTC+9, and the phone's at its local midnight.
TEST_F(WeekTest, DailyGreetingsAppearOncePerDay) {
    const std::string offers = "HotPackageUI", board = "AttendanceUI", rest = "RestRewardUI", bonus = "DailyBonusUI",
                      season = "AllocationEventUI";
    Join({.name = "Rowan", .level = 12, .dailyGifts = true, .more = [](::User& user, OwnedCharacter&) {
              user.account->Of<LoginRewards>().bonusDays = 4;
          }});
    EXPECT_THAT(Greetings(), ElementsAreArray({offers, board, bonus}));
    EXPECT_EQ(Letters(), 2u);
    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_HOT_PACKAGE);
    Tap("Don't show this again today");
    Tap("HotPackageUI/CloseButton");

    const struct {
        const char* when;
        double hours;
        End end;
        std::vector<std::string> greetings;
        size_t letters;
    } days[] = {
        {"soon after", 0.1, End::Closed, {}, 2},
        {"and again, after a crash", 0.03, End::Killed, {}, 2},
        {"over the server's midnight", 3, End::Closed, {board, rest, bonus}, 4},
        {"over the phone's", 10, End::Closed, {offers, rest}, 4},
        {"after a day without the game", 48, End::Closed, {board, rest, bonus}, 6},
        {"after a week's bonus, and a crash", 24, End::Killed, {board, rest, season}, 8},
    };
    for (const auto& day : days) {
        SCOPED_TRACE(day.when);
        Sleep(day.hours, day.end);
        PlayOn();
        EXPECT_THAT(Greetings(), ElementsAreArray(day.greetings));
        EXPECT_EQ(Letters(), day.letters);
        ExpectSamePossessions();
    }
    GoToShopWithShopTab(ShopTabType::HotPackage);
    Wait(0.5);
    EXPECT_TRUE(Sees("Always here")) << "offers that aren't news can still be found in the shop";
}

/// The calendar begins on the player's ninth day, when the events of the first two weeks still run for three days.
TEST_F(WeekTest, NewPlayersCalendarLeadsToItsLastGift) {
    Join({.name = "Rowan", .level = 12, .dailyGifts = true, .more = [](::User& user, OwnedCharacter&) {
              user.account->Of<LoginRewards>().isNew = true;
              user.account->Of<LoginRewards>().bonusDays = 7;
          }});
    Greetings();
    const auto greets = [this](int hours) {
        Sleep(hours);
        PlayOn();
        const auto greetings = Greetings();
        return std::ranges::count(greetings, "AllocationEventUI") == 1;
    };
    for (int day = 1; day <= 8; day++) {
        SCOPED_TRACE(day);
        EXPECT_EQ(greets(day == 1 ? 8 * 24 : 24), day <= 7);
        EXPECT_EQ(Letters(), 1 + day + std::min(day, 7)) << "letters from the attendance and from the calendar";
        OrvaneUIManager::OpenUIControl(W::GAME_POPUP_EVENTBOARD);
        Wait(0.5);
        ScrollTo("Autumn Calendar", "scroll");
        Tap("Autumn Calendar");
        Wait(0.5);
        const std::string left = std::to_string(14 - day) + " d 2 h left";
        EXPECT_TRUE(Sees(left));
        Tap("See the gifts");
        Wait(0.5);
        EXPECT_EQ(Read("timeLimitText"), left);
        EXPECT_EQ(Sees("Next season"), day == 8);
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        if (day == 2) // as in a world saved by an older version, which has no start date
            OnServer([](::User& user) { user.account->Of<LoginRewards>().seasonBegan = 0; });
    }
    EXPECT_TRUE(greets(7 * 24)) << "the next season begins";
    OnServer([](::User& user) { EXPECT_EQ(user.account->Of<LoginRewards>().season, 1); });
}

TEST_F(WeekTest, LongTasksContinueWhileThePlayerIsAway) {
    Join(Veteran());
    {
        FieldBot isa(server, {.name = "Isa", .gender = 2, .level = 40});
        OnServer([&](::User& user) {
            World& world = user.world;
            OwnedCharacter& own = PlayedBy(user);
            Guilds::In(world).Found(world, own.cid, "Owls", GuildEmblem(), "Come in!").crop =
                ServerCrop{.id = 1, .season = 1, .endsAt = world.Now() + 40 * Hour};
            world.Of<Friendships>().Begin(own.cid, isa.cid);
            Marriages::In(world).Engage(world, own.cid, isa.cid, 43001);
            const OwnedItem jelly{.id = 4001, .count = 5};
            for (const int price : {5, 900})
                world.Of<Market>().Add(
                    world, {.seller = user.account, .kind = E_GIFT_TYPE::ITEM, .item = jelly, .price = price});
            world.Of<GroupSale>().products.front().bought[user.account->id] = 2;
            OwnedPackages::Of(user).days = 1;
            OwnedPackages::Of(user).lastDay = 3;
            StartLimitedOffer(user, 402, 30);
            user.account->Of<EventBox>().drawn[0] = 1;
        });
    }
    const struct {
        const UIControlType* window;
        const char* tab;
        std::array<const char*, 3> texts;
    } pages[] = {
        {W::WINDOW_GUILD_PARTICIPANT, "Crop", {"15 h 59 min", "Harvest", "Harvest"}},
        {W::GAME_POPUP_EXCHANGE, "Sell", {"1 d 23 h left", "Nobody bought it", "Nobody bought it"}},
        {W::GAME_POPUP_EXCHANGE, "Sold", {"Slime Jelly was sold.", "Slime Jelly was sold.", "Slime Jelly was sold."}},
        {W::WINDOW_PACKAGESHOP, "Daily", {"Claimed | Claim |", "Claimed | Claim |", "Claimed | Claim |"}},
        {W::WINDOW_PACKAGESHOP, "Limited", {"5 h 59 min left", "no such tab", "no such tab"}},
        {W::GAME_POPUP_MAIL, "Gift", {"Something of yours was sold.", "Your payback from the group", "15 d 23 h"}},
        {W::GAME_POPUP_FRIEND, "My friends", {"Away for 1 d", "Away for 3 d", "Away for 15 d"}},
        {W::WINDOW_CHARACTER_INFO, "Tabs/Wedding", {"12 d 23 h more", "10 d 23 h more", "You aren't married."}},
        {W::GAME_POPUP_EVENTBOARD, "Market Week", {"9 d 2 h left", "7 d 2 h left", "9 d 2 h left"}},
    };
    const std::string parting = "The engagement has ended.";
    for (const int day : {0, 1, 2}) {
        Sleep(std::array{24, 48, 288}[day]);
        PlayOn();
        Wait(1);
        EXPECT_EQ(Sees(parting), day == 2);
        Greetings();
        for (const auto& [window, tab, texts] : pages)
            EXPECT_THAT(Page(window, tab), HasSubstr(texts[day])) << tab << ", time " << day;
        ExpectSamePossessions();
        OnServer([=](::User& user) {
            EXPECT_EQ(user.account->Of<EventBox>().Total(), day < 2) << "a new event has started";
        });
    }
    Sleep(480);
    PlayOn();
    Wait(1);
    EXPECT_FALSE(Sees(parting)) << "the message was already shown";
    Greetings();
    EXPECT_THAT(Page(W::GAME_POPUP_MAIL, "Gift"), HasSubstr("No letters.")) << "letters are deleted after a month";
}

/// Gifts for the account come once, and gifts for heroes come to each of them.
TEST_F(WeekTest, DailyLimitsResetForEachHero) {
    const auto useUpTheDay = [](::User& user) {
        PartyTickets::Of(user).party = ResourceDungeons::Of(user).exp.left = ResourceDungeons::Of(user).elly.left = 0;
        FriendPoints::Of(user).sendsLeft = 0;
        HotTime::Of(user).isFree = false;
        DailyMissions::Of(user).counts.fill(DailyMissions::Claimed);
    };
    const auto expectAFreshDay = [this] {
        EXPECT_GT(Own().MultiDungeonTicket(), 0);
        EXPECT_GT(*FriendManager::Instance()->DailyBuddyPointRemain, 0);
        EXPECT_TRUE(AccountDataManager::Instance()->IsFreeHotTime());
        EXPECT_EQ(AccountDataManager::Instance()->DailyMissionSubCnt(), 0);
        ExpectSamePossessions(); // also compares the dungeon entries that are left
    };
    Join({.name = "Rowan", .level = 30, .dailyGifts = true});
    Greetings();
    OnServer(useUpTheDay);
    const int rowan = Own().CID;
    int briar = 0, leaver = 0;
    OnServer([&](::User& user) {
        briar = Hero{.name = "Briar", .level = 20}.AddTo(user);
        leaver = Hero{.name = "Ivo"}.AddTo(user);
        Belongings::Of(user).Character(leaver).deletableAt = user.world.Now() + 24 * Hour;
        user.account->Of<LoginRewards>().isPaused = false;
    });
    PlayInstead(Listed(briar));
    OnServer(useUpTheDay);
    Sleep(25);

    PlayOn("Briar");
    EXPECT_THAT(Greetings(), Contains("AttendanceUI"));
    expectAFreshDay();
    EXPECT_LE(Listed(leaver).m_nDeleteWaitingTime(), 0) << "he can be deleted now";
    PlayInstead(Listed(rowan));
    EXPECT_THAT(Greetings(), Not(Contains("AttendanceUI")));
    expectAFreshDay();
}

TEST_F(WeekTest, GuestWithoutSavedFilesGetsANewAccount) {
    Join({.name = "Rowan"});
    Sleep(24, End::Lost);
    Join({.name = "Robin"});
    ExpectSamePossessions();
    for (const std::string name : {"Rowan", "Robin"})
        server.Do([&](World& world) {
            EXPECT_TRUE(FindCharacter(world, [&](const OwnedCharacter& each) { return each.name == name; })) << name;
        });
}

} // namespace
