#include "features/events/guide/GuideTriggers.h"
#include "game/chat/ChattingUI.h"
#include "game/friends/FriendManager.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Alarms.h"
#include "sample/server/field/TownBots.h"
#include "sample/server/pvp/ArenaBots.h"
#include "sample/server/social/FriendPoints.h"
#include "sample/server/social/Friendships.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Mutated.h"
#include "user/badges/InducingObject.h"
#include "user/records/DCharSimpleInfo.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class FriendsTest : public FieldTest {
protected:
    static FriendManager& Friends() { return *FriendManager::Instance(); }
    static void Open() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_FRIEND); }
    /// Gives the player `count` friends, who never play. Each has a lower level and another job than the one before.
    void HaveFriends(int count) {
        OnServer([count](::User& user) {
            Belongings& others = user.world.accounts["others"].Of<Belongings>();
            others.uid = 5000;
            for (int i = 0; i < count; i++) {
                OwnedCharacter& each =
                    others.AddCharacter(user.world, "F" + std::to_string(i), static_cast<uint8_t>(1 + i % 4), 1);
                each.level = static_cast<int16_t>(50 - i);
                user.world.Of<Friendships>().Begin(PlayedBy(user).cid, each.cid);
                user.world.Of<Friendships>().lastSeen[each.cid] = user.world.Now() - 50'000'000LL * i;
            }
        });
    }
    static std::vector<std::string> Names(const ListUpdater& list) {
        std::vector<std::string> names;
        for (const Friend& each : *list.MainList) names.push_back(each->m_strName);
        return names;
    }
    static bool IsMarked(std::string_view tab) {
        const auto window = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_FRIEND);
        return std::ranges::any_of(window->Object().Tree(false), [=](const SceneObject* each) {
            return each->name == "New" && each->Parent()->name == tab;
        });
    }
    static Hero Grown(const std::string& name) { return {.name = name, .level = 20}; }
};

TEST_F(FriendsTest, FriendIsFoundByNameAndAccepts) {
    Join(Grown("Arin"));
    FieldBot isa(server, Grown("Isa"));
    Tap("Menu");
    Tap("People");
    Tap("Friends");
    Wait(0.3);
    WaitFor("You have no friends yet.");
    Picture("friends_none");
    Tap("Find friends");
    Wait(0.3);
    Picture("friends_find");
    EXPECT_NE(WhyNot("Search"), "");
    const std::pair<const char*, const char*> refusals[] = {
        {"I sa", "A name can't contain spaces."}, {"Nobody", "Nobody has that name."}, {"I,sa", "That can't be used."}};
    for (const auto& [name, why] : refusals) {
        Type("inputName", name);
        Tap("Search");
        WaitFor(why);
        Tap("OK");
    }
    Type("inputName", "Isa");
    Tap("Search");
    Wait(0.2);
    EXPECT_EQ(Read("FindFriends/scrollArea"), "LV.20 Isa Ask");
    Tap("Search");
    WaitFor("That player is shown already.");
    Tap("OK");
    Friends().m_LastSearchedFriend = nullptr;
    Friends().Request_SearchFriend(isa.cid, 0);
    Settle();
    Wait(0.2);
    ASSERT_TRUE(*Friends().m_LastSearchedFriend);
    EXPECT_EQ((*Friends().m_LastSearchedFriend)->m_strName, "Isa");
    Tap("Ask");
    WaitFor("Your request is on its way.");
    Wait(2.5);

    const auto requests = isa.Ask(Protocol::FRIEND_REQUEST_LIST)->GetGSArray("1");
    ASSERT_EQ(requests->Size(), 1u);
    Tap("My friends");
    Wait(0.2);
    isa.Ask(Protocol::FRIEND_REQUEST_PROC, Keys({{"1", requests->begin()->GetGSObject()->GetInt("0")}, {"2", true}}));
    Settle();
    Wait(0.2);
    EXPECT_THAT(Read("MyFriends/scrollArea"), HasSubstr("LV.20 Isa")) << "the open list must be updated";
    Tap("Find friends");
    Wait(0.1);
    EXPECT_EQ(Read("friendNum"), "1/30");
    EXPECT_EQ(Read("FindFriends/scrollArea"), "LV.20 Isa Friends");
    EXPECT_NE(WhyNot("Ask everyone"), "");
    Picture("friends_found_already");
    Tap("My friends");
    Wait(0.2);
    EXPECT_THAT(Read("MyFriends/scrollArea"), HasSubstr("LV.20 Isa"));
}

TEST_F(FriendsTest, RequestsCanBeAcceptedRefusedOrAcceptedTogether) {
    Join(Grown("Arin"));
    OnServer([](::User& user) {
        Belongings& others = user.world.accounts["others"].Of<Belongings>();
        for (const char* name : {"Ada", "Ben", "[f99]Wo", "Dov"})
            user.world.Of<Friendships>().Ask(user.world, others.AddCharacter(user.world, name, 1, 1).cid,
                                             PlayedBy(user).cid);
    });
    Open();
    Wait(0.2);
    EXPECT_TRUE(IsMarked("RequestsTab")) << "the answer with the list also reports new requests";
    Tap("Accept friends");
    Wait(0.2);
    Picture("friends_requests");
    EXPECT_FALSE(IsMarked("RequestsTab"));
    EXPECT_TRUE(Sees("[f99]Wo"));
    const auto& answers = Watch(Protocol::FRIEND_REQUEST_PROC);
    const Vector2 accept = PlaceOf(Target("Accept").Beside("Ada"));
    TapAt(accept);
    TapAt(accept);
    Wait(0.5);
    EXPECT_EQ(answers.size(), 1u) << "the second tap must not accept the next request, which moves up";
    Tap(Target("Refuse").Beside("Ben"));
    Wait(0.2);
    EXPECT_THAT(Names(Friends().m_AcceptFriendList), ElementsAre("[f99]Wo", "Dov"));
    Tap("Accept all");
    Wait(0.2);
    EXPECT_EQ(answers.size(), 4u);
    EXPECT_TRUE(Sees("Nobody is asking for your friendship."));
    EXPECT_NE(WhyNot("Accept all"), "") << "there is nobody to accept";
    EXPECT_THAT(Names(Friends().m_AllFriendList), ElementsAre("Ada", "[f99]Wo", "Dov"));
    EXPECT_EQ(Friends().m_AllFriendList.m_nTotalFriendCount, 3);
}

TEST_F(FriendsTest, NewRequestIsShownImmediately) {
    Join(Grown("Arin"));
    FieldBot isa(server, Grown("Isa")), corin(server, Grown("Corin"));
    const auto ask = [this](FieldBot& bot) {
        bot.Ask(Protocol::FRIEND_REQUEST, Keys({{"2", Own().CID}}));
        Wait(0.5);
    };
    OnServer([](::User& user) { PlayedBy(user).level = 3; });
    ask(isa);
    EXPECT_TRUE(Sees("Isa wants to be friends: you can answer at level 4.")) << "People > Friends isn't open before";
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::COMMUNITY)) << "the dot on the menu button";
    Open();
    Tap("Accept friends");
    Wait(0.5);
    ask(corin);
    EXPECT_THAT(Names(Friends().m_AcceptFriendList), ElementsAre("Isa", "Corin"));
    EXPECT_FALSE(IsMarked("RequestsTab")) << "the player is looking at the requests already";
    Picture("friends_request_arrives");
    Tap("CloseButton");
    for (int i = 0; i < 10; i++) {
        Wait(0.5);
        EXPECT_FALSE(Sees("serverNotification")) << "the player has already seen both requests";
    }
}

TEST_F(FriendsTest, AskedPlayersAreMarkedUntilTheyAskToo) {
    Join(Grown("Arin"));
    FieldBot isa(server, Grown("Isa")), corin(server, Grown("Corin")), wilf(server, Grown("Wilf"));
    wilf.Ask(Protocol::FRIEND_REQUEST, Keys({{"2", Own().CID}}));
    Open();
    Tap("Find friends");
    Wait(0.2);
    EXPECT_FALSE(Sees("Wilf")) << "Wilf has sent a request himself";
    for (const char* name : {"Isa", "Corin"}) {
        Tap(Target("askFriendship").Beside(name));
        Wait(0.2);
        EXPECT_TRUE(Sees(Target("Asked").Beside(name)));
        EXPECT_FALSE(CanTap(Target("askFriendship").Beside(name)));
    }
    Picture("friends_asked");
    isa.Ask(Protocol::FRIEND_REQUEST, Keys({{"2", Own().CID}}));
    Wait(0.3);
    EXPECT_TRUE(Sees(Target("Friends").Beside("Isa")));
    EXPECT_TRUE(Sees(Target("Asked").Beside("Corin")));
    Step(300);
    Tap("My friends");
    Tap("Find friends");
    Wait(0.3);
    EXPECT_TRUE(CanTap(Target("askFriendship").Beside("Corin"))) << "Corin may have said no, so he can be asked again";
}

TEST_F(FriendsTest, GuideOpensRequestsOrTheSearch) {
    constexpr int kindRegards = 100017;
    Join(Grown("Arin"));
    OpenGuideTrigger(kindRegards);
    Wait(0.2);
    EXPECT_TRUE(Sees("Ask everyone"));
    Tap("CloseButton");
    FieldBot isa(server, Grown("Isa")), corin(server, Grown("Corin"));
    corin.Ask(Protocol::FRIEND_REQUEST, Keys({{"2", Own().CID}}));
    Friends().Request_RequestFriend(0, 0, "Corin", false);
    Wait(0.4);
    EXPECT_FALSE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::COMMUNITY))
        << "no request is waiting for an answer";
    isa.Ask(Protocol::FRIEND_REQUEST, Keys({{"2", Own().CID}}));
    Wait(0.2);
    for (const char* seen : {"new request", "request that was seen but not answered"}) {
        OpenGuideTrigger(kindRegards);
        Wait(0.2);
        EXPECT_TRUE(CanTap(Target("Accept").Beside("Isa"))) << seen;
        Tap("CloseButton");
    }
}

TEST_F(FriendsTest, RequestStaysWhileTheSendersListIsFull) {
    Join(Grown("Arin"));
    OnServer([](::User& user) {
        Belongings& others = user.world.accounts["others"].Of<Belongings>();
        Friendships& all = user.world.Of<Friendships>();
        const int popular = others.AddCharacter(user.world, "Ada", 1, 1).cid;
        for (int i = 1; i <= 30; i++) all.Begin(popular, -i);
        all.Ask(user.world, popular, PlayedBy(user).cid);
    });
    const auto& answers = Watch(Protocol::FRIEND_REQUEST_PROC);
    Open();
    Tap("Accept friends");
    Tap("Accept");
    WaitFor("list of friends is full");
    Tap("OK");
    Tap("Accept");
    Wait(0.1);
    EXPECT_EQ(answers.size(), 2u);
    Tap("OK");
    ChangeAnswer(Protocol::FRIEND_REQUEST_PROC,
                 [](auto&, auto&, auto&) { throw Refused{ResultCode::MY_FRIEND_COUNT_IS_FULL}; });
    for (const size_t asked : {3, 4}) { // the player may have room again later, so the request stays
        Wait(0.5);
        Tap("Accept");
        Wait(0.3);
        EXPECT_EQ(answers.size(), asked);
        Tap("OK");
    }
}

TEST_F(FriendsTest, RequestOfADeletedCharacterIsRemoved) {
    Join(Grown("Arin"));
    int ada = 0;
    OnServer([&](::User& user) {
        ada = user.world.accounts["others"].Of<Belongings>().AddCharacter(user.world, "Ada", 1, 1).cid;
        user.world.Of<Friendships>().Ask(user.world, ada, PlayedBy(user).cid);
    });
    Open();
    Tap("Accept friends");
    WaitFor("Ada");
    OnServer([&](::User& user) { user.world.Of<Friendships>().Forget(ada); });
    Tap("Accept");
    WaitFor("It could not be found.");
    Tap("OK");
    WaitFor("Nobody is asking for your friendship.");
    EXPECT_THAT(Names(Friends().m_AllFriendList), IsEmpty());
}

TEST_F(FriendsTest, NextFriendMovesUpAfterADeletion) {
    Join(Grown("Arin"));
    HaveFriends(12);
    Open();
    Wait(0.3);
    AllFriendList& all = Friends().m_AllFriendList;
    ASSERT_EQ(all.MainList->size(), 10u);
    Friends().Request_DeleteFriend(all.MainList->at(0));
    Settle();
    Wait(0.3);
    EXPECT_EQ(all.MainList->size(), 10u) << "the first friend of the second page must move up to the first page";
    for (int i = 0; i < 3; i++) Drag("MyFriends/scrollArea", {0, 200});
    Wait(0.5);
    EXPECT_EQ(all.MainList->size(), 11u);
}

TEST_F(FriendsTest, FriendListIsSortedAndPaged) {
    Join(Grown("Arin"));
    HaveFriends(12);
    FieldBot isa(server, Grown("Isa"));
    OnServer([&](::User& user) { user.world.Of<Friendships>().Begin(PlayedBy(user).cid, isa.cid); });
    Open();
    Wait(0.3);
    EXPECT_EQ(Friends().m_AllFriendList.MainList->size(), 10u);
    EXPECT_EQ(Read("m_textFriendCount"), "13/30");
    Drag("MyFriends/scrollArea", {0, 200});
    Drag("MyFriends/scrollArea", {0, 200});
    Drag("MyFriends/scrollArea", {0, 200});
    Wait(0.5);
    EXPECT_EQ(Friends().m_AllFriendList.MainList->size(), 13u);
    const std::pair<const char*, const char*> sorts[] = {
        {"By job", "LV.50 F0"}, {"Online first", "LV.20 Isa"}, {"By level", "LV.50 F0"}};
    for (const auto& [sort, first] : sorts) {
        Tap("dropDownButton");
        Tap(Target(sort).Nth(0));
        Wait(0.2);
        EXPECT_THAT(Read("MyFriends/scrollArea"), testing::StartsWith(first)) << sort;
    }
    Tap("dropDownButton");
    Wait(0.1);
    Picture("friends_sort", {"dropDownObjects"});
}

TEST_F(FriendsTest, FriendPointsCanBeSentToOneOrAll) {
    Join(Grown("Arin"));
    HaveFriends(3);
    const auto& sent = Watch(Protocol::FRIEND_POINT_SEND);
    Open();
    Wait(0.2);
    const int left = Friends().DailyBuddyPointRemain;
    ASSERT_GT(left, 3);
    Tap(Target("sendHeart").Beside("F0"));
    WaitFor("The friend points are on their way.");
    Wait(2.5);
    EXPECT_THAT(Read(Target("buddyCoolTimeText").Nth(0)), testing::StartsWith("23:59:5"));
    Picture("friends_mine");
    Tap(Target("sendHeart").Nth(0));
    Wait(0.1);
    EXPECT_EQ(sent.size(), 1u);
    EXPECT_EQ(WhyNot("Points for everyone"), "");
    Tap("Points for everyone");
    Wait(0.2);
    EXPECT_EQ(Friends().DailyBuddyPointRemain, left - 3);
    EXPECT_NE(WhyNot("Points for everyone"), "");
    Wait(2.5);
    Friends().m_AllFriendList.MainList->at(0)->SetSaveTime();
    Friends().m_AllFriendList.MainList->at(0)->SetBuddyPointCoolTime(2000);
    Wait(0.1);
    EXPECT_EQ(Read(Target("buddyCoolTimeText").Nth(0)), "00:00:02");
    Wait(2.5);
    EXPECT_EQ(Read(Target("buddyCoolTimeText").Nth(0)), "00:00:00");
    Clock::Hold(Clock::UtcMilliseconds(), -3600); // as at the end of daylight saving time
    EXPECT_TRUE(Friends().m_AllFriendList.MainList->at(0)->CanSendBuddyPoint());
    Wait(1);
    EXPECT_THAT(Read(Target("buddyCoolTimeText").Nth(0)), testing::StartsWith("23:"));
    Back();
    Tap("Mail");
    Wait(0.3);
    Tap("Points");
    Picture("friends_points_back");
    Tap("Claim all");
    WaitFor("No letters");
    EXPECT_EQ(Friends().FriendPoint(), 3) << "each friend has sent one back";
}

TEST_F(FriendsTest, RefusedFriendPointCanBeSentAgain) {
    Join(Grown("Arin"));
    HaveFriends(1);
    Open();
    Wait(0.2);
    ChangeAnswer(Protocol::FRIEND_POINT_SEND, [](auto&, auto&, auto&) { throw Refused{ResultCode::DAILY_TRY_LIMIT}; });
    const auto& sent = Watch(Protocol::FRIEND_POINT_SEND);
    const int left = Friends().DailyBuddyPointRemain;
    const Friend player = Friends().m_AllFriendList.MainList->at(0);
    for (int i = 0; i < 2; i++) {
        Friends().Request_SendBuddyPoint(player);
        Friends().Request_SendBuddyPoint(player);
        Settle();
    }
    EXPECT_EQ(sent.size(), 2u);
    EXPECT_EQ(Friends().DailyBuddyPointRemain, left);
    EXPECT_TRUE(player->CanSendBuddyPoint());
}

TEST_F(FriendsTest, FriendshipEndsOnlyIfTheServerAgrees) {
    Join(Grown("Arin"));
    HaveFriends(5);
    Open();
    Wait(0.2);
    const auto part = [&](const char* name) {
        Tap(Target("delete").Beside(name));
        WaitFor(std::string("your friendship with ") + name);
        Tap("YesButton");
        Wait(0.2);
    };
    const int left = Friends().DailyFriendDeleteRemain;
    OnServer([](::User& user) { user.world.Of<Friendships>().of.clear(); });
    part("F0");
    Tap("OK");
    EXPECT_EQ(Friends().m_AllFriendList.MainList->size(), 5u);
    EXPECT_EQ(Friends().DailyFriendDeleteRemain, left);
    OnServer([](::User& user) {
        for (const OwnedCharacter& each : user.world.accounts["others"].Of<Belongings>().characters)
            user.world.Of<Friendships>().Begin(PlayedBy(user).cid, each.cid);
    });
    for (int i = 0; i < left; i++) part(("F" + std::to_string(i)).c_str());
    EXPECT_THAT(Names(Friends().m_AllFriendList), ElementsAre("F3", "F4"));
    EXPECT_EQ(Read("m_textFriendCount"), "2/30");
    const auto& asked = Watch(Protocol::FRIEND_DELETE);
    part("F3");
    EXPECT_TRUE(Sees("all the friendships that you can end today"));
    EXPECT_THAT(asked, IsEmpty());
    Tap("OK");
    Step(24 * 3600);
    Wait(1);
    part("F3");
    EXPECT_THAT(Names(Friends().m_AllFriendList), ElementsAre("F4")) << "on the next day it is possible again";
}

TEST_F(FriendsTest, EveryoneIsAskedOnceAndTheResultIsShown) {
    Join(Grown("Arin"));
    Open();
    Tap("Find friends");
    Wait(0.2);
    const size_t recommended = Friends().m_RecommendFriendList.MainList->size();
    ASSERT_GT(recommended, 5u);
    int refused = 0;
    ChangeAnswer(Protocol::FRIEND_REQUEST, [&](auto&, auto&, auto&) {
        if (++refused <= 3) throw Refused{ResultCode::FRIENDS_FRIEND_COUNT_IS_FULL};
    });
    Tap("Ask everyone");
    WaitFor("Asked: " + std::to_string(recommended - 3) + ". The others can't be asked.");
    Tap("OK");
    Tap("Ask everyone");
    WaitFor("You have asked everyone already.");
    Tap("OK");
}

TEST_F(FriendsTest, AskEveryoneWorksAfterTheListHasLoaded) {
    Join(Grown("Arin"));
    bool isRefused = true;
    ChangeAnswer(Protocol::FRIEND_RANDOM, [&](auto&, auto&, auto&) {
        if (isRefused) throw Refused{ResultCode::NOT_VALUE};
    });
    const auto& asked = Watch(Protocol::FRIEND_REQUEST);
    Open();
    Tap("Find friends");
    WaitFor("Couldn't load the recommended friends.");
    Tap("OK");
    Wait(0.2);
    EXPECT_FALSE(CanTap("Ask everyone"));
    Picture("friends_none_to_ask");
    isRefused = false;
    Back();
    Open();
    Tap("Find friends");
    Wait(0.2);
    Tap("Ask everyone");
    Wait(0.2);
    EXPECT_GT(asked.size(), 5u);
}

TEST_F(FriendsTest, FullFriendListIsExplainedOnce) {
    Join(Grown("Arin"));
    HaveFriends(30);
    const auto& asked = Watch(Protocol::FRIEND_REQUEST);
    Open();
    Wait(0.2);
    Tap("Find friends");
    Wait(0.2);
    Tap("Ask everyone");
    WaitFor("You have 30 friends.");
    Tap("OK");
    Wait(0.2);
    EXPECT_FALSE(Sees("asked"));
    EXPECT_THAT(asked, IsEmpty());
}

TEST_F(FriendsTest, EachCharacterHasItsOwnFriendsAndRequests) {
    const auto other = MakeCharacter(Grown("Rowa"));
    Join(Grown("Arin"));
    const auto begin = [&] {
        HaveFriends(30);
        Friends().m_AllFriendList.SkipTimer();
        OnServer([](::User& user) {
            PlayedBy(user).Of<Alarms>().Set(ServerAlarmContentsType::FriendRequest, true);
        });
        Open();
        Wait(0.2);
        EXPECT_TRUE(IsMarked("RequestsTab"));
        EXPECT_FALSE(Friends().HasRoom());
    };
    const auto startsAfresh = [&] {
        EXPECT_TRUE(Friends().HasRoom()); // no list has been loaded yet
        const auto& asked = Watch(Protocol::FRIEND_REQUEST);
        Open();
        Wait(0.2);
        WaitFor("You have no friends yet.");
        EXPECT_FALSE(IsMarked("RequestsTab"));
        Tap("Find friends");
        Wait(0.2);
        Tap("Ask everyone");
        Wait(0.2);
        EXPECT_GT(asked.size(), 0u);
        Back();
    };
    begin();
    PlayInstead(other);
    startsAfresh();
    begin();
    JoinFromAnotherAccount(Grown("Maro"));
    startsAfresh();
}

TEST_F(FriendsTest, ListKeepsItsContentsIfItCannotUpdate) {
    Join(Grown("Arin"));
    HaveFriends(2);
    AllFriendList& all = Friends().m_AllFriendList;
    OnlineFriendList& online = Friends().m_OnlineFriendList;
    EXPECT_TRUE(all.TryUpdate());
    online.AddFriend(std::make_shared<FriendData>(FriendData{.m_nCid = 7, .m_strName = "Ada", .m_nOn = 1}));
    EXPECT_FALSE(online.TryUpdate()) << "both lists use the same command, so only one can be requested at a time";
    EXPECT_THAT(Names(online), ElementsAre("Ada"));
    Settle();
    EXPECT_TRUE(online.TryUpdate());
    Settle();
    EXPECT_THAT(Names(online), IsEmpty());

    all.RefreshUpdateKey();
    EXPECT_FALSE(all.TryUpdate()) << "it is less than a minute since the last update, and there is no second page";
    Wait(61);
    EXPECT_TRUE(all.TryUpdate());
    Settle();
    EXPECT_THAT(Names(all), ElementsAre("F0", "F1"));
}

TEST_F(FriendsTest, EndedFriendshipIsRemovedFromTheList) {
    Join(Grown("Arin"));
    FieldBot isa(server, Grown("Isa"));
    OnServer([&](::User& user) { user.world.Of<Friendships>().Begin(PlayedBy(user).cid, isa.cid); });
    Open();
    Wait(0.2);
    EXPECT_THAT(Names(Friends().m_AllFriendList), ElementsAre("Isa"));
    isa.Ask(Protocol::FRIEND_DELETE, Keys({{"2", FieldTest::Own().CID}}));
    Settle();
    EXPECT_THAT(Names(Friends().m_AllFriendList), IsEmpty());
    WaitFor("You have no friends yet.");
}

TEST_F(FriendsTest, TownBotsSendFriendRequests) {
    TownBots townBots(server);
    Join(Grown("Arin"));
    for (int i = 0; i < 3; i++) {
        townBots.Step();
        Wait(0.1);
    }
    Open();
    Tap("Accept friends");
    Wait(0.2);
    EXPECT_THAT(Names(Friends().m_AcceptFriendList), testing::UnorderedElementsAre("Isa", "Corin"));
}

TEST_F(FriendsTest, FoundBotsAcceptByTheNextDay) {
    {
        ArenaBots gladiators(server);
        Join(Grown("Arin"));
        Open();
        Tap("Find friends");
        Wait(0.2);
        Tap("Ask everyone");
        Wait(0.2);
        gladiators.Step();
        WaitFor("3/30");
    }
    Sleep(24);
    PlayOn();
    Open();
    Wait(0.2);
    EXPECT_THAT(Names(Friends().m_AllFriendList), testing::IsSupersetOf({"Ragna", "Tycho", "Veshti", "Maren"}));
}

TEST_F(FriendsTest, PlayersCanBeBlockedAndUnblocked) {
    Join(Grown("Arin"));
    Open();
    Tap("Block list");
    Wait(0.2);
    const auto block = [&](const char* name) {
        Tap("Block a player");
        Type("inputText", name);
        Tap("YesButton");
        Wait(0.2);
    };
    block("");
    block("[f99]Wo");
    block("Dov");
    block("Dov");
    BattleFieldUI::Instance()->m_ChattingUI->AddBlackList({"Eli", std::string(30, 'W')});
    Wait(0.2);
    Picture("friends_blocked");
    EXPECT_EQ(Read("m_ScrollArea"), "[f99]Wo Unblock Dov Unblock Eli Unblock " + std::string(30, 'W'));
    const Vector2 unblock = PlaceOf(Target("Unblock").Beside("Dov"));
    TapAt(unblock);
    TapAt(unblock);
    Wait(0.2);
    EXPECT_EQ(BattleFieldUI::Instance()->m_ChattingUI->m_BlackList.size(), 2u);
    EXPECT_FALSE(Sees("Dov"));
}

TEST_F(FriendsTest, DamagedMessagesBreakNothing) {
    AllowUnreadable();
    Join(Grown("Arin"));
    HaveFriends(11);
    Open();
    Wait(0.2);
    std::mt19937 random(7);
    Record page;
    OnServer([&](::User& user) {
        GSObject answer;
        const Request firstPage(*Keys({{"1", uint8_t{1}}, {"2", uint8_t{0}}}));
        user.world.answers.at(Protocol::FRIEND_LIST)(user, firstPage, answer);
        page = std::make_shared<GSObject>(answer);
    });
    ChangeAnswer(Protocol::FRIEND_LIST, [&](auto&, auto&, GSObject& reply) { reply = *Mutated(*page, random); });
    for (int i = 0; i < 100; i++) {
        Friends().m_AllFriendList.RefreshUpdateKey();
        Friends().m_AllFriendList.SkipTimer();
        Friends().m_AllFriendList.TryUpdate();
        Settle();
        Push(i % 2 ? Protocol::RESULT_FRIEND_PROC_RESPONSE : Protocol::FRIEND_REQUEST_DELETE_RESPONSE,
             Mutated(*Keys({{"1", 7}}), random));
        if (i % 20 == 0) Frame(0.1);
    }
}
