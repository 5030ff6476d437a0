#include "game/character/player/health/PlayerHealth.h"
#include "game/npc/talk/NpcFunctions.h"
#include "game/quest/talk/CommonTalkQuestUIView.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/game/npc/talk/TalkWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class ConversationTest : public TalkWorld {
protected:
    void Wound(int by) {
        OnServer([=](::User& user) { PlayedBy(user).hp = PlayedBy(user).MaxHp() - by; });
        Me().playerHealth->SetHP(Me().playerHealth->MaxHP() - by);
    }
    void AskTobin(const std::string& button) {
        Tap(Npc(Tobin));
        ReadOnTo("Close");
        Tap(button);
    }
    void Play(std::any talks) {
        const auto request = std::make_shared<CreateData>(UIControlType::COMMON_TALK_UI2);
        request->Put("START_TALK_ID", std::move(talks));
        OrvaneUIManager::OpenUIControl(request);
    }
};

TEST_F(ConversationTest, StoryQuestIsCompletedAndTheNextOneAccepted) {
    JoinInTown({.level = 2});
    Wait(4);
    Tap(Npc(Tobin));
    EXPECT_FALSE(Sees("Jump"));
    WaitFor("Close");
    EXPECT_EQ(Read("talkText"), cText::GetText(151103));
    EXPECT_EQ(Read("Answers"), "Close Heal New job Talk Quests 0");
    Picture("talk_menu");
    TapAt({0, 100});
    EXPECT_TRUE(Talking());
    Tap("Close");
    ExpectTheField();

    Kill(Slime, 5);
    Wait(5);
    const int gold = Own().Gold();
    int accepted = 0;
    Quests().OnAcceptQuestForClient.Add(nullptr, [&](auto& quest) { accepted += quest->Data->quest_id; });
    Tap(Npc(Tobin));
    ReadOnTo("Rewards");
    Picture("talk_complete");
    Tap("Complete");
    Wait(2);
    EXPECT_EQ(Own().Gold(), gold + 50);
    EXPECT_EQ(HeldID(MAIN), 8002);
    EXPECT_EQ(Read("nameText"), "Mira the Grocer");
    ReadOnTo("Rewards");
    EXPECT_FALSE(Sees("Give up"));
    EXPECT_NEAR(PlaceOf("Accept").x, 0, 1);
    Tap("Gifts/3");
    WaitFor("potion");
    TapAt({-380, 0});
    Picture("talk_accept");
    Tap("Accept");
    ExpectTheField();
    EXPECT_EQ(accepted, 8002);
    EXPECT_THAT(Npc(Mira)->questMarkObj->name, testing::StartsWith("FX_019"));
}

/// A quest without conditions counts as completed from the start, even if the hero's level is too low to hand it in. It
/// must not replace an NPC's menu.
TEST_F(ConversationTest, QuestForALaterLevelDoesntReplaceAnNpcsMenu) {
    constexpr int endOfTheStory = 8006, theSpareBed = 8025;
    for (const int quest : {endOfTheStory, theSpareBed}) {
        JoinInTown({.level = 19, .more = With({{MAIN, quest}})});
        Tap(Npc(Tobin));
        ReadOnTo("Close");
        EXPECT_EQ(Read("talkText"), "Brookfield is glad to see you, Arin.");
        EXPECT_EQ(Read("Answers"), "Close Heal New job Talk Quests 0") << quest;
        Tap("Close");
        ExpectTheField();
    }
}

TEST_F(ConversationTest, TrackerHuntsReturnsAndContinuesTheStory) {
    Join({.level = 10});
    const auto playUntil = [&](auto holds) {
        for (int steps = 0; steps < 1300 && !holds(); steps++) Step(0.1);
        return holds();
    };
    Tap("[Main] Too Many Slimes");
    ASSERT_TRUE(playUntil([] { return Held(MAIN)->StateType == eQuestState::FULFILL_CONDITION; }));
    Wait(0.5);
    Tap("[Main] Too Many Slimes");
    ASSERT_TRUE(playUntil(Talking));
    ReadOnTo("Rewards");
    Tap("Complete");
    Wait(2);
    ReadOnTo("Accept");
    Tap("Accept");
    ExpectTheField();
    EXPECT_TRUE(Sees("Jelly for Mira"));
}

TEST_F(ConversationTest, WrenWarpsWithoutADialogue) {
    Join({.x = 1480, .y = 784, .gold = 50});
    Tap(Npc(Wren));
    EXPECT_FALSE(Talking());
    Tap(Target("Go there").Nth(0));
    Tap("OK");
    UntilPlaying(102);
    ExpectTheField();
}

TEST_F(ConversationTest, SideQuestIsAcceptedAndAbandonedThenTheMenuReturns) {
    JoinInTown();
    const auto choose = [&] {
        ReadOnTo("Choose a quest");
        Tap("Swallowed Nails");
        Tap("Continue");
        ReadOnTo("Give up");
    };
    const auto& accepts = Watch(Protocol::QUEST_ACCEPT);
    Tap(Npc(Harl));
    ReadOnTo("Close");
    Tap("Quests");
    choose();
    EXPECT_EQ(HeldID(SUB_1), 8051);
    Tap("autoQuestToggleButton");
    EXPECT_TRUE(UserGameSettings::IsProcessQuestAuto());
    Wait(0.3); // otherwise this would be a double tap
    Tap("autoQuestToggleButton");
    Tap("Accept");
    ExpectTheField();

    Tap(Npc(Harl));
    ReadOnTo("Close");
    Tap("Quests");
    choose();
    EXPECT_EQ(accepts.size(), 1u); // a quest that was already accepted is only continued
    Tap("Give up");
    ExpectTheField();
    EXPECT_EQ(HeldID(SUB_1), 0);

    Accept(8051);
    Kill(Slime, 4);
    Tap(Npc(Harl));
    ReadOnTo("Rewards");
    Tap("Cancel");
    ExpectTheField();
    Tap(Npc(Harl));
    ReadOnTo("Rewards");
    Tap("Complete");
    Wait(2);
    WaitFor("Close");
    EXPECT_EQ(HeldID(SUB_1), 0);
    Back();
    ExpectTheField();
}

TEST_F(ConversationTest, SecondQuestForTheSameNpcIsCompletedFromTheList) {
    JoinInTown({.level = 5, .more = With({{MAIN, 8002, {3, 2}}, {SUB_1, 8051, {4, 0}}})});
    HandIn(MAIN); // the next quest also ends with Harl
    Tap(Npc(Harl));
    ReadOnTo("Rewards");
    Tap("Complete");
    Wait(2);
    ReadOnTo("Close");
    Tap("Quests");
    ReadOnTo("Choose a quest");
    Tap("A Word with Harl");
    Tap("Continue");
    ReadOnTo("Rewards");
    Tap("Complete");
    Wait(2);
    EXPECT_EQ(HeldID(MAIN), 8004);
}

TEST_F(ConversationTest, ListHasChaptersAndADetailPanel) {
    JoinInTown({.level = 5, .more = With({{MAIN, 8002, {3, 1}}, {SUB_1, 8111}})});
    Wait(4);
    Npc(Mira)->OnTouchNpc();
    ReadOnTo("Close");
    Picture("talk_menu_full");
    Tap("Quests");
    ReadOnTo("Choose a quest");
    const std::string chapter = cText::GetText(919250), first = cText::GetText(919251), second = cText::GetText(919252);
    EXPECT_FALSE(Sees(first));
    Tap(chapter);
    Tap(second);
    EXPECT_FALSE(Sees("Rewards")); // later steps aren't shown yet
    Tap(first);
    EXPECT_EQ(Read("detailViewer/clearTMesh"), "From level 3｜Today 0 / 1");
    Tap(Target(first).Nth(0).Beside("Under way"));
    EXPECT_FALSE(Sees("Rewards"));
    Tap("Jelly for Mira");
    const auto talk = OrvaneUIManager::FindUIControlByUIView(UIControlType::COMMON_TALK_UI2);
    const auto pane = talk->Object().GetInChildren<ResultViewer>();
    EXPECT_TRUE(pane->clearMark[0]->ActiveSelf() && !pane->clearMark[1]->ActiveSelf());
    EXPECT_EQ(pane->conditionTMeshs[1]->FontColorTop(), (Color{0, 0, 0, 1}));
    EXPECT_NE(pane->conditionTMeshs[2]->FontColorTop(), (Color{0, 0, 0, 1}));
    EXPECT_FALSE(Sees("Complete")); // the last step has no conditions, but wasn't accepted
    Picture("talk_list");
    Tap(chapter);
    EXPECT_FALSE(Sees(first) || Sees("Rewards"));
    Tap("CloseButton");
    ExpectTheField();
}

TEST_F(ConversationTest, RefusalsEndTheTalk) {
    JoinInTown({.level = 3, .more = With({{MAIN, 8001, {5, 0}}})});
    for (const Protocol* command : {Protocol::QUEST_ACCEPT, Protocol::QUEST_REWARD, Protocol::REQUEST_HEAL_TOWN})
        ChangeAnswer(command, [](auto&&...) { throw Refused{ResultCode::NOT_VALUE}; });
    const auto confirm = [&] {
        for (Wait(0.5); CanTap("OK"); Wait(0.5)) Tap("OK");
        ExpectTheField();
    };
    Tap(Npc(Tobin));
    ReadOnTo("Rewards");
    Tap("Complete");
    confirm();
    EXPECT_EQ(HeldID(MAIN), 8001);

    Tap(Npc(Harl));
    ReadOnTo("Close");
    Tap("Quests");
    ReadOnTo("Choose a quest");
    Tap("Swallowed Nails");
    Tap("Continue");
    confirm();
    EXPECT_EQ(HeldID(SUB_1), 0);

    Wound(20);
    NpcFunctions::OfferHeal();
    confirm();
    EXPECT_EQ(Me().playerHealth->HP(), Me().playerHealth->MaxHP() - 20);
}

TEST_F(ConversationTest, RefusedAbandonLeavesThePanelUsable) {
    JoinInTown({.more = With({{MAIN, 8001}, {SUB_1, 8051}})});
    ChangeAnswer(Protocol::QUEST_GIVEUP, [](auto&&...) { throw Refused{ResultCode::NOT_VALUE}; });
    Tap(Npc(Harl));
    ReadOnTo("Close");
    Tap("Quests");
    ReadOnTo("Choose a quest");
    Tap("Swallowed Nails");
    Tap("Continue");
    ReadOnTo("Give up");
    Tap("Give up");
    Wait(1);
    Tap("Accept");
    ExpectTheField();
    EXPECT_EQ(HeldID(SUB_1), 8051);
}

TEST_F(ConversationTest, LostConnectionClosesTheDialogue) {
    JoinInTown({.more = With({{MAIN, 8001, {5, 0}}})});
    const auto comeBack = [&] {
        LoseConnection();
        UntilPlaying(101);
        ExpectTheField();
    };
    Tap(Npc(Harl));
    ReadOnTo("Close");
    Tap("Quests");
    ReadOnTo("Choose a quest");
    comeBack();

    Unanswered({Protocol::QUEST_REWARD});
    Tap(Npc(Tobin));
    ReadOnTo("Rewards");
    Tap("Complete");
    ASSERT_TRUE(Talking()); // the dialogue is still open, but invisible
    Net().Execute_RestartApp(eNetworkConnectType::RECONNECT, "");
    Wait(1);
    EXPECT_FALSE(Talking());
    EXPECT_EQ(Net().NetState(), NetworkStateType::None); // a lost reply leads to the title
}

TEST_F(ConversationTest, TobinHealsForGoldFromLevelEleven) {
    for (const auto [level, missing, price] :
         {std::array{10, 250, 0}, {11, 1, 1}, {11, 20, 2}, {11, 30, 3}, {30, 1234, 124}})
        EXPECT_EQ(NpcFunctions::HealPrice(level, 2000 - missing, 2000), price) << missing;

    JoinInTown({.level = 11, .gold = 10});
    const auto& sent = Watch(Protocol::REQUEST_HEAL_TOWN);
    AskTobin("Heal");
    ReadOnTo("Your HP is full");
    ExpectTheField();

    Wound(101);
    NpcFunctions::OfferHeal();
    WaitFor("Not enough gold"); // healing costs eleven gold
    EXPECT_FALSE(Sees("Restore all"));
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.5);

    Wound(30);
    Tap(Npc(Tobin));
    ReadOnTo("Close");
    EXPECT_EQ(Read("tokenText"), "3");
    Tap("Heal");
    ReadOnTo("Restore all");
    Tap("OK");
    ExpectTheField();
    const int full = Me().playerHealth->MaxHP();
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_THAT((std::array{sent[0]->GetInt("1"), sent[0]->GetInt("2"), sent[0]->GetInt("3")}),
                ElementsAre(3, full - 30, full));
    EXPECT_EQ(Me().playerHealth->HP(), full);
    EXPECT_EQ(Own().Gold(), 7);

    FieldBot isa(server, {.name = "Isa"});
    Wait(1);
    Push(Protocol::REQUEST_HEAL_TOWN, Keys({{"1", isa.cid}, {"2", 17}, {"4", 5}}));
    EXPECT_EQ(Seen(isa.cid)->playerHealth->HP(), 17);
    EXPECT_EQ(Own().Gold(), 7);
}

TEST_F(ConversationTest, FullBagRequestsNoRewardAndReturnsToTheMenu) {
    JoinInTown({.level = 2, .items = std::vector<Hero::Item>(40, {1002}), .more = With({{MAIN, 8003}})});
    const auto& sent = Watch(Protocol::QUEST_REWARD);
    for (const bool byKey : {false, true}) {
        Npc(Harl)->OnTouchNpc();
        ReadOnTo("Rewards");
        Tap("Complete");
        WaitFor("no room");
        byKey ? Back() : Tap("OK");
        ReadOnTo("Buy");
        Tap("Close");
        ExpectTheField();
    }
    EXPECT_TRUE(sent.empty());
}

TEST_F(ConversationTest, NewJobBelowItsLevelWaitsForItsMessageToClose) {
    JoinInTown();
    AskTobin("New job");
    ReadOnTo("level 40 to take");
    EXPECT_TRUE(Talking());
    Tap("OK");
    ExpectTheField();
}

TEST_F(ConversationTest, TalksPlayInSequenceAndSkipToTheirLastLine) {
    JoinInTown();
    Play(std::vector{1501, 0, 1101});
    Wait(3);
    Tap("Next");
    Wait(3);
    Tap("Next");
    Wait(3);
    Tap("Next");
    Wait(3);
    EXPECT_EQ(Read("nameText"), Own().Name());
    Picture("talk_landscape");
    Tap("Skip");
    EXPECT_EQ(Read("talkText"), cText::GetText(919515));
    EXPECT_FALSE(Sees("Skip"));
    Wait(1);
    Tap("Next");
    Wait(0.1);
    const auto talk = OrvaneUIManager::FindUIControlByUIView(UIControlType::COMMON_TALK_UI2);
    talk->SetVisible(false);
    talk->SetVisible(true);
    Wait(0.4); // the line continues after another window has covered the dialogue
    const std::string part = Read("talkText"), whole = cText::GetText(151101);
    EXPECT_TRUE(!part.empty() && part != whole && whole.starts_with(part)) << part;
    Tap("talkScroll");
    EXPECT_EQ(Read("nameText"), "Elder Tobin");
    TapAt({0, 100});
    Wait(3);
    EXPECT_EQ(Read("nameText"), Own().Name());
    Tap("Next");
    ExpectTheField();

    Play({});
    ExpectTheField();
}

TEST_F(ConversationTest, LineCanRemoveAnNpc) {
    JoinInTown();
    const_cast<NpcTalkData*>(NPCDataManager::Instance()->GetNpcTalkData(1102))->Tags = "<removeNpc=7003>";
    Play(1101);
    Wait(1);
    EXPECT_TRUE(Npc(Harl)->isVisible());
    Tap("Skip");
    EXPECT_FALSE(Npc(Harl)->isVisible());
}

TEST_F(ConversationTest, ListenerToAnAcceptedQuestCanStartAnotherDialogue) {
    JoinInTown({.more = With({{MAIN, 8001, {5, 0}}})});
    Quests().OnAcceptQuestForClient.Add(nullptr, [this](const auto&) { Play(2021); });
    Tap(Npc(Tobin));
    ReadOnTo("Rewards");
    Tap("Complete");
    Wait(2);
    ReadOnTo("Accept");
    Tap("Accept");
    Wait(3);
    EXPECT_EQ(Read("talkText"), cText::GetText(922021));
    EXPECT_FALSE(Sees("Rewards"));
    Tap("Next");
    ExpectTheField();
}

TEST_F(ConversationTest, DailyChainContinuesStepByStep) {
    JoinInTown({.level = 5, .more = With({{MAIN, 8004}, {SUB_1, 8111, {2, 0}}})});
    const auto handIn = [&](int npc) {
        Npc(npc)->OnTouchNpc();
        ReadOnTo("Rewards");
        Tap("Complete");
        Wait(2);
    };
    const auto goOn = [&] {
        ReadOnTo("Give up");
        EXPECT_EQ(Read("clearTMesh"), "From level 3｜Today 0 / 1");
        Tap("Accept");
        ExpectTheField();
    };
    handIn(Mira);
    goOn();
    Kill(Bee, 2);
    handIn(Mira);
    goOn();
    EXPECT_EQ(HeldID(SUB_1), 8113);
    handIn(Tobin);
    ReadOnTo("Close");
    Tap("Close");
    ExpectTheField();
    Npc(Mira)->OnTouchNpc();
    ReadOnTo("Close");
    EXPECT_FALSE(Sees("Quests")); // no quests left today
}

TEST_F(ConversationTest, EventQuestHasItsOwnDialogue) {
    JoinInTown({.level = 5, .more = With({{MAIN, 8004}})});
    Npc(Tobin)->OnTouchNpc();
    ReadOnTo("Close");
    Tap("Quests");
    ReadOnTo("Choose a quest");
    Tap("Bee Season");
    Wait(0.3);
    Picture("talk_event_chosen");
    Tap("Continue");
    Wait(4);
    EXPECT_THAT(Read("talkText"), testing::StartsWith("The bees are swarming"));
    ReadOnTo("Accept");
    Picture("talk_event");
}

TEST_F(ConversationTest, PortraitModeHasItsOwnView) {
    JoinInTown({.level = 5, .more = With({{MAIN, 8002, {3, 1}}})});
    TurnUpright();
    Play(1101);
    Wait(3);
    Picture("talk_portrait");
    Tap("Skip");
    Tap("Next");
    Wait(0.5);
    Npc(Mira)->OnTouchNpc();
    ReadOnTo("Close");
    EXPECT_NEAR(PlaceOf("Close").y, PlaceOf("Sell").y, 3);
    EXPECT_LT(PlaceOf("Storage").y, PlaceOf("Sell").y - 50);
    Picture("talk_portrait_menu");
    Tap("Quests");
    ReadOnTo("Choose a quest");
    Tap("Jelly for Mira");
    Picture("talk_portrait_list");
    UseScreen(720, 960); // a tablet
    Picture("talk_tablet_list");
    Tap("Continue");
    ReadOnTo("Accept");
    Picture("talk_portrait_accept");
}
