#include "features/quests/QuestLists.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/quest/QuestRequests.h"
#include "ground/core/time/ServerTime.h"
#include "tests/game/quest/QuestWorld.h"

using testing::AllOf, testing::Contains, testing::Each, testing::ElementsAre, testing::IsEmpty, testing::Pair;

class QuestWindowTest : public QuestWorld {
protected:
    static constexpr int Held = -1, Free = 0, Closed = 2;

    void Open(bool onDailyTab = false) {
        OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Quest>(onDailyTab));
        Wait(0.5);
    }
    static bool IsOpen() { return bool(OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_QUEST)); }

    /// The names in a list, with the state of each row.
    static std::vector<std::pair<std::string, int>> Names(const std::vector<QuestSlotData>& rows) {
        std::vector<std::pair<std::string, int>> names;
        for (const QuestSlotData& row : rows)
            names.emplace_back(row.questData->name(),
                               row.progressData ? Held : static_cast<int>(row.progressAssertOption));
        return names;
    }
    static std::vector<ProgressOption> Marks(const QuestSlotData& group) {
        std::vector<ProgressOption> marks;
        for (const auto& child : QuestLists::ChildrenOf(group)) marks.push_back(child.option);
        return marks;
    }
};

TEST_F(QuestWindowTest, MenuOpensAllFourTabs) {
    Join({.level = 5, .more = With({{MAIN, 8005}, {SUB_1, 8051, {2, 0}}})});
    Wait(5);
    Tap("Menu");
    Tap("Goals");
    Tap("Quest");
    Wait(0.5);
    EXPECT_TRUE(Sees("Daily quests today: 0/5"));
    Picture("quests-daily");

    Tap("Story");
    Wait(0.3);
    EXPECT_TRUE(Sees("A tale of the main story"));
    // The latest quest comes first.
    EXPECT_LT(PlaceOf("[Main] 4. The Missing Scout").y, PlaceOf("[Main] 5. The Swarm in the Woods").y);
    Picture("quests-story");
    Tap("[Main] First Steps");
    Wait(0.3); // this chapter is completed
    EXPECT_FALSE(Sees("The Missing Scout") || CanTap("Give up") || CanTap("Auto"));
    Tap("[Main] 1. Too Many Slimes");
    Wait(0.3);
    Picture("quests-finished");

    Tap("Side");
    Wait(0.3);
    EXPECT_TRUE(Sees("From level 1") && CanTap("Give up") && CanTap("Auto"));
    Tap("60");
    Wait(0.1);
    EXPECT_THAT(Shown(), Contains("Gold"));
    Picture("quests-side");
    Back();
    Open();
    Tap("Events");
    Wait(0.3);
    EXPECT_TRUE(Sees("Event quests today: 0/"));
    Picture("quests-event");
}

TEST_F(QuestWindowTest, ListsShowCurrentQuestsThenAvailableOnes) {
    Join({.level = 2, .more = With({{MAIN, 8002}, {SUB_1, 8101}})});
    EXPECT_THAT(Names(QuestLists::DailyQuests()),
                ElementsAre(Pair("[Daily] Daily Patrol", Held), Pair("[Daily] Mira's Errands", Closed)));
    EXPECT_THAT(Names(QuestLists::NormalQuests()), Contains(Pair("[Side] Swallowed Nails", Free)));
    EXPECT_THAT(Names(QuestLists::EventQuests()), ElementsAre(Pair("[Events] Bee Season", Closed)));
    Quests().Init({});
    Quests().AddDailyQuestCount(1, 1, eQuestType::DAILY);
    EXPECT_THAT(Names(QuestLists::DailyQuests())[1], Pair("[Daily] Daily Patrol", Free));
    for (int more = 0; more < 3; more++) Quests().AddDailyQuestCount(1, 1, eQuestType::DAILY);
    EXPECT_THAT(Names(QuestLists::DailyQuests())[1], Pair("[Daily] Daily Patrol", Closed)); // was done four times today
    Wait(5);
    Open(true);
    Tap("[Daily] Daily Patrol");
    Wait(0.3);
    EXPECT_FALSE(CanTap("Auto")) << "the NPC would only greet him";
}

TEST_F(QuestWindowTest, QuestStartedByAnotherHeroRequiresTheLevel) {
    Join({.level = 3, .more = [](::User& user, auto&) { user.account->Of<PortalQuests>().Begin(102, 8); }});
    Wait(5);
    Open();
    Tap("Side");
    Wait(0.3);
    EXPECT_TRUE(Sees("From level 8"));
    EXPECT_FALSE(CanTap("Auto")) << "kills don't count below this level";
}

TEST_F(QuestWindowTest, GroupShowsItsProgress) {
    using enum ProgressOption;
    Join({.level = 4, .more = With({{MAIN, 8002}, {SUB_1, 8112}})});
    // later quests aren't shown yet
    EXPECT_THAT(Marks(QuestLists::MainQuests().at(0)), ElementsAre(Complete, Uncomplete));
    EXPECT_THAT(Marks(QuestLists::DailyQuests().at(0)), ElementsAre(Complete, Uncomplete, None));

    const auto hold = [](int id) {
        Quests().Init({std::make_shared<DCharQuest>(MAIN, Row(id), eQuestState::PROCESS, 0, 0)});
        return QuestLists::MainQuests();
    };
    EXPECT_EQ(hold(8004).size(), 3u);
    // the end marker isn't in the list
    EXPECT_THAT(Marks(hold(8006).at(0)), AllOf(testing::Not(IsEmpty()), Each(Complete)));
    Own().SetLevel(2);
    EXPECT_EQ(hold(8004).size(), 2u); // the level is too low for the new chapter
    Quests().Init({});
    EXPECT_THAT(QuestLists::MainQuests(), IsEmpty());
    Open();
    WaitFor("There is nothing here right now");
    Picture("quests-empty");
}

TEST_F(QuestWindowTest, DailyChainIsClaimedStepByStep) {
    Join({.level = 5, .more = With({{SUB_1, 8101}, {SUB_2, 8111, {2, 0}}})});
    Wait(5);
    Open(true);
    Tap("[Daily] Mira's Errands");
    Wait(0.3);
    EXPECT_FALSE(CanTap("Give up"));
    Picture("quests-claim");
    const auto& claims = Watch(Protocol::QUEST_REWARD);
    const Vector2 claim = PlaceOf("Claim");
    TapAt(claim);
    TapAt(claim);
    Wait(3);
    EXPECT_EQ(claims.size(), 1u);
    EXPECT_EQ(std::tuple(HeldID(SUB_2), Own().Gold()), std::tuple(8112, 30));
    EXPECT_TRUE(IsOpen());
    EXPECT_THAT(Shown(), Contains("[Daily] Fresh Honey"));
    EXPECT_TRUE(CanTap("Give up"));
    EXPECT_FALSE(CanTap("Claim"));

    Kill(Bee, 2);
    Back();
    Open(true);
    Tap("[Daily] Mira's Errands");
    Wait(0.3);
    Tap("Claim");
    Wait(3);
    Tap("Claim");
    Wait(3); // the last step is only a dialogue
    EXPECT_FALSE(QuestWorld::Held(SUB_2) || IsOpen());
}

TEST_F(QuestWindowTest, RefusedClaimKeepsTheQuestAndTheWindow) {
    Join({.level = 5, .more = With({{SUB_1, 8101, {10, 0}}})});
    Wait(5);
    Open(true);
    const auto setKills = [&](int kills) {
        OnServer([=](::User& user) { PlayedBy(user).Of<QuestLog>().held.at(SUB_1).counts[0] = kills; });
    };
    setKills(9);
    Tap("Claim");
    Wait(1);
    EXPECT_EQ(HeldID(SUB_1), 8101);
    while (Sees("OK")) {
        Tap("OK");
        Wait(0.3);
    }
    setKills(10);
    Tap("Claim");
    Wait(3);
    EXPECT_FALSE(QuestWorld::Held(SUB_1) || IsOpen());
}

TEST_F(QuestWindowTest, ClaimWithALostReplyIsntPaidTwice) {
    Join({.level = 5, .more = With({{SUB_1, 8101, {10, 0}}})});
    Wait(5);
    OnServer([](::User& user) { PlayedBy(user).Of<QuestLog>().held.erase(SUB_1); });
    Open(true);
    Tap("Claim");
    Wait(1);
    while (Sees("OK")) {
        Tap("OK");
        Wait(0.3);
    }
    EXPECT_EQ(Own().Gold(), 0);
    Tap("CloseButton");
    Wait(0.3);
    EXPECT_FALSE(IsOpen());
    EXPECT_TRUE(QuestWorld::Held(SUB_1));
    LoseConnection();
    UntilPlaying(101);
    EXPECT_FALSE(QuestWorld::Held(SUB_1)) << "the rejoin also brings the result of the lost reply";
}

TEST_F(QuestWindowTest, SideQuestCanBeAbandonedAndADialogueReplayed) {
    Join({.level = 5, .more = With({{MAIN, 8002}, {SUB_1, 8051}})});
    Wait(5);
    Open();
    Tap("Replay");
    Wait(1);
    EXPECT_TRUE(OrvaneUIManager::FindUIControlByUIView(UIControlType::COMMON_TALK_UI2));
    Back();
    Wait(1);
    if (!IsOpen()) Open();
    Tap("Side");
    Wait(0.3);
    Tap("Give up");
    Wait(0.3);
    Tap("Cancel");
    Wait(0.3);
    EXPECT_EQ(HeldID(SUB_1), 8051);
    Tap("Give up");
    Wait(0.3);
    Tap("OK");
    Wait(1);
    EXPECT_FALSE(QuestWorld::Held(SUB_1) || IsOpen());
}

TEST_F(QuestWindowTest, AutoPlayLeadsToTheHeldQuestAndToAGiver) {
    Join({.level = 5, .more = With({{MAIN, 8001}})});
    Wait(5);
    Tap("Menu");
    Tap("Goals");
    Tap("Quest");
    Wait(0.5);
    Tap("[Daily] Mira's Errands");
    Wait(0.3);
    Tap("Auto");
    Wait(0.5); // auto play leads to Mira, although the last quest step is selected
    EXPECT_FALSE(IsOpen() || OrvaneUIManager::FindUIControlByUIView(UIControlType::MENU_POPUP_UI));
    EXPECT_TRUE(BattleFieldUI::Instance()->autoButtonUI->IsAutoMode());
    BattleFieldUI::Instance()->autoButtonUI->StopAutoMode();
    Wait(0.5);
    Open();
    Tap("Auto");
    UntilPlaying(102); // the slimes are in the meadow
}

TEST_F(QuestWindowTest, MidnightRebuildsTheOpenList) {
    Join({.level = 5});
    Wait(5);
    for (int i = 0; i < 3; i++) Quests().AddDailyQuestCount(1, 1, eQuestType::DAILY);
    Open(true);
    EXPECT_FALSE(Sees("(0/4)"));
    DayResetAction()();
    Wait(0.3);
    EXPECT_TRUE(Sees("(0/4)"));
}
