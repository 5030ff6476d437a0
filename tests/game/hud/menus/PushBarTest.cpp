#include "game/menu/PushBarUI.h"
#include "game/party/PartyManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "sample/server/field/Megaphone.h"
#include "tests/game/hud/menus/MenuWorld.h"
#include "user/records/DCharSimpleInfo.h"

using enum E_PUSHBAR_ORDER_TYPE;
using testing::ElementsAre;
using testing::Pair;

class LanesTest : public SampleWorld {
protected:
    void Order(E_PUSHBAR_ORDER_TYPE kind, int index = 0) { lanes.AddOrder({kind, {index}}); }
    void Call(std::string_view letters) {
        for (char each : letters) lanes.broadcastingDeque.push_back({"", {each}});
    }
    void Run(float seconds) {
        for (long i = std::lround(seconds * 20); i > 0; i--) lanes.Update(0.05f);
    }
    auto Waiting() const {
        std::vector<std::pair<E_PUSHBAR_ORDER_TYPE, int>> all;
        for (const auto& each : lanes.gameNotiDeque) all.emplace_back(each.OrderType, each.Index);
        return all;
    }
    /// The contents of the three lanes, from the top, as they will be after the current animation. "!" is the notice.
    std::string Places() const {
        std::string places = "...";
        for (const auto& each : lanes.broadcasts)
            if (!each.leaving) places.at(static_cast<size_t>(each.slide.to.y)) = each.data.Text[0];
        if (lanes.notice && !lanes.notice->leaving) places[0] = places[0] == '.' ? '!' : '#';
        return places;
    }
    PushBarLanes lanes;
};

TEST_F(LanesTest, OrdersAreQueuedMergedOrDropped) {
    Order(ITEM, 11);
    Order(EXCHANGE);
    Order(ITEM, 10);
    Order(PET, 3);
    Order(ITEM, 9);
    Order(EXCHANGE);
    EXPECT_THAT(Waiting(), ElementsAre(Pair(EXCHANGE, 0), Pair(ITEM, 9), Pair(PET, 3), Pair(EXCHANGE, 0)));
    lanes.gameNotiDeque.clear();

    Order(CALLNAME, 1);
    Run(1);
    Order(CALLNAME, 1);
    Order(CALLNAME, 2);
    EXPECT_THAT(Waiting(), ElementsAre(Pair(CALLNAME, 2)));
    Order(PARTY, 1);
    Order(PARTY, 2);
    Order(JOBLVUP);
    Order(JOBLVUP);
    Order(PARTY, 3);
    EXPECT_THAT(Waiting(), ElementsAre(Pair(PARTY, 3), Pair(JOBLVUP, 0), Pair(PARTY, 2), Pair(CALLNAME, 2)));
    Run(0.5f);
    EXPECT_EQ(lanes.Showing()->Index, 3); // the notice about the title was cut short
}

TEST_F(LanesTest, NoticeStaysForItsTimeUnlessEndedEarly) {
    Order(EXCHANGE);
    Run(2.2f);
    EXPECT_TRUE(lanes.Showing());
    Run(0.6f);
    EXPECT_FALSE(lanes.notice);

    Order(PARTY);
    Run(0.1f);
    lanes.SkipNotification();
    Run(0.7f);
    EXPECT_FALSE(lanes.notice);
}

TEST_F(LanesTest, BroadcastsMoveUpForANotice) {
    Call("abcd");
    Run(0.1f);
    EXPECT_EQ(Places(), ".ab");
    Run(0.35f);
    EXPECT_EQ(Places(), "abc");
    Run(1);
    EXPECT_EQ(Places(), "bcd");
    Order(EXCHANGE);
    Run(0.5f);
    EXPECT_EQ(Places(), "!cd");
    Call("e");
    Run(0.5f);
    EXPECT_EQ(Places(), "!de");
    Run(4);
    EXPECT_EQ(Places(), ".de");
    Run(3);
    EXPECT_EQ(Places(), ".e.");
    Call("f");
    Run(0.3f);
    EXPECT_EQ(Places(), ".ef");
    Run(9);
    EXPECT_TRUE(lanes.broadcasts.empty());
}

TEST_F(LanesTest, EveryTypeHasItsText) {
    for (int i = 0; i <= static_cast<int>(GROUP_PURCHASE_CALCULATION); i++) {
        const E_PUSHBAR_ORDER_TYPE kind{i};
        const PushBarUINotiSlotData notice({kind, {kind == ACHIEVEMENT ? 260914 : kind == QUEST ? 8004 : 1}});
        EXPECT_THAT(notice.Title + notice.Description, testing::Not(testing::ContainsRegex("TEXT_ERROR|[{]|^$"))) << i;
    }
    EXPECT_THAT(PushBarUINotiSlotData({PET, {0}}).Description, testing::HasSubstr("no room"));
}

class PushBarTest : public MenuWorld {
protected:
    static PushBarUI& Bar() { return *Hud().m_pushBarUI; }
    void Shout(const std::string& text, bool luxury = true) {
        OnServer([&](::User& user) { Megaphone(user, text, luxury); });
    }
    void Invite() {
        Bar().AddOrder({PARTY, {0, std::make_shared<PartyInviteMember>(1, 2, "Isa#1042", 1, 1, "isa", -1)}});
        WaitFor("Isa#1042 invites");
        Tap("gameNotiSlot"); // ignored, as it may have been meant for the button below
        Wait(0.8);
        EXPECT_TRUE(Sees("Isa#1042 invites"));
    }
};

TEST_F(PushBarTest, NoticesAndMegaphonesDontCoverTheControls) {
    Join({.level = 9, .x = 1000, .y = 784, .gold = 12480});
    Wait(4.5);
    Shout("For the chat only", false);
    Shout("Who joins me against the Slime King? We meet at the woods' gate.");
    Shout("Selling [f60]potions");
    Bar().AddOrder({JOBLVUP});
    Wait(1);
    EXPECT_THAT(Read("PushBarUI"), testing::Not(testing::HasSubstr("For the chat")));
    EXPECT_TRUE(Sees("Selling [f60]potions"));
    ExpectControlsFree();
    Picture("push_bar");
    Invite();
    UseScreen(2340, 1080);
    Wait(1);
    ExpectControlsFree();
    Picture("push_bar_wide");
    UseScreen(1280, 720);
    Wait(0.5);
    Tap("Turn");
    Wait(1);
    ExpectControlsFree();
    Picture("push_bar_portrait");
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::PortraitFolded);
    Wait(1);
    Picture("push_bar_folded");
}

TEST_F(PushBarTest, ReplyOrTapEndsANotice) {
    Join();
    const std::function<void()> ends[] = {[&] { Tap("YesButton"); }, [&] { Tap("NoButton"); },
                                          [] { PartyManager::Instance()->g_OnPartyInviteRequestCancel(); }};
    for (const auto& end : ends) {
        Invite();
        end();
        Wait(0.5);
        EXPECT_FALSE(Sees("invites"));
    }
    Bar().AddOrder({ITEM, {4}});
    Bar().AddOrder({GUILD_JOIN_REQUEST});
    Bar().RemoveOrderOfType(GUILD_JOIN_REQUEST);
    Wait(0.4);
    PartyManager::Instance()->g_OnPartyInviteRequestCancel();
    Wait(0.4);
    Tap("Free slots: 4");
    Wait(0.8);
    EXPECT_FALSE(Sees("Free slots") || Sees("wants to join"));
}

TEST_F(PushBarTest, NoticeWaitsUntilTheWindowOverItCloses) {
    Join();
    Wait(4.5); // the place's name is shown first
    Bar().AddOrder({GUILD_JOIN_REQUEST});
    WaitFor("wants to join");
    Tap("Menu");
    Wait(4);
    EXPECT_FALSE(Sees("wants to join"));
    CloseAll();
    WaitFor("wants to join");
    Wait(3);
    EXPECT_FALSE(Sees("wants to join"));
}

TEST_F(PushBarTest, CompletedQuestIsAnnouncedOnce) {
    Join({.map = 102, .more = With({{MAIN, 8002, {4, 0}}})});
    Hub().OnCurrCharDataLoaded();
    Quests().OnCompleteQuest(Held(MAIN));
    WaitFor("Quest complete");
    EXPECT_EQ(Read("gameNotiSlot"), "Quest complete " + cText::GetText(Row(8002)->name_id));
    Wait(3);
    EXPECT_FALSE(Sees("Quest complete"));
}

TEST_F(PushBarTest, CompletedQuestIsntAnnouncedAfterTheNextHasStarted) {
    Join({.map = 102, .more = With({{MAIN, 8002, {4, 0}}})});
    Tap("Menu");
    Quests().OnCompleteQuest(Held(MAIN));
    Bar().AddOrder({GUILD_JOIN_REQUEST});
    Wait(20);
    CloseAll();
    WaitFor("wants to join");
    for (int i = 0; i < 8; i++) {
        Wait(0.5);
        EXPECT_FALSE(Sees("Quest complete") || Sees("invited you"));
    }
}

TEST_F(PushBarTest, AnotherCharacterHasItsOwnNotices) {
    const auto other = MakeCharacter({.name = "Bea", .map = 102, .more = With({{MAIN, 8002, {4, 0}}})});
    Join();
    Invite();
    Bar().AddOrder({JOBLVUP});
    PlayInstead(other, 102);
    Wait(1);
    EXPECT_FALSE(Sees("invites") || Sees("Job level"));
    Quests().OnCompleteQuest(Held(MAIN));
    WaitFor("Quest complete");
}
