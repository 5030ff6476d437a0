#include "engine/BoxCollider.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/AutoPlay.h"
#include "game/director/BattleDisplay.h"
#include "game/gathering/GatheringManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/NotificationBase.h"
#include "game/quest/QuestCommands.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/maps/MapEventTypes.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/game/quest/QuestWorld.h"

using testing::ElementsAre, testing::HasSubstr, testing::Key;

class TrackerTest : public QuestWorld {
protected:
    static BattleFieldQuestUI& Tracker() { return *BattleFieldUI::Instance()->questUI; }
    static BattleFieldQuestUI::Slot Slot(int id) { return Tracker().GetBattleFieldQuestSlot(id); }
    static std::vector<int> Listed() {
        std::vector<int> ids;
        while (const auto slot = Tracker().GetBattleFieldQuestSlotByIdx(static_cast<int>(ids.size())))
            ids.push_back(slot->QuestID());
        return ids;
    }
    static bool Shows(int id, const char* node) { return Slot(id)->Object().Find(node)->ActiveInScene(); }
    static std::string ArrowOf(int id) {
        const auto image = Slot(id)->Object().Find("Body/arrow/arrowImage");
        return image->ActiveInScene() ? image->Get<Kit2dSprite>()->SpriteName() : "";
    }
    /// Adds a side quest like 8051, with the changes made by `change`. Only the client knows it.
    void Give(const std::function<void(QuestData&)>& change) {
        QuestData& row = made.emplace_back(*Row(8051));
        row.quest_id = 9000 + static_cast<int>(made.size());
        change(row);
        Quests().AcceptQuest(std::make_shared<DCharQuest>(SUB_1, &row, -1, 0));
    }
    std::list<QuestData> made;
};

TEST_F(TrackerTest, ListsQuestsAndUpdatesTheirCounts) {
    Join({.level = 5, .map = 102, .more = With({{MAIN, 8002, {2, 0}}, {SUB_1, 8101}})});
    Accept(8051);
    EXPECT_THAT(Listed(), ElementsAre(8101, 8051, 8002));
    EXPECT_EQ(ArrowOf(8002), "Finger");
    const auto isGrey = [](const char* line) {
        return Slot(8002)->Object().Find(std::string("Body/Normal/") + line)->Get<CustomTextMesh>()->FontColorTop().r <
               0.9f;
    };
    EXPECT_TRUE(!isGrey("Condition1") && isGrey("Condition2"))
        << "the second condition counts only once the first is met";
    Picture("quests_tracker_first");
    Kill(Slime);
    EXPECT_FALSE(isGrey("Condition2"));
    Drag(Slot(8051), {0, 60});
    Wait(1); // the list is longer than the visible area
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 0);
    EXPECT_EQ(Read(Slot(8002)), "[Main] Jelly for Mira Collect: Fresh Jelly (3/3) Defeat Meadow Bee (0/2)");
    EXPECT_NEAR(Slot(8002)->curHeight, 10, 0.001);
    Wait(4);
    Picture("quests_tracker");

    Kill(Bee, 2);
    EXPECT_THAT(Read(Slot(8002)), testing::AllOf(HasSubstr("Go to Brookfield"), HasSubstr("Mira the Grocer")));
    EXPECT_NEAR(Slot(8002)->curHeight, 7.067, 0.001);
    // only one of these two rows has an arrow
    EXPECT_EQ(ArrowOf(8002) + ArrowOf(8101), "scene_icon_171");
    QuestCommands::SendQuestGiveUpReq(Held(SUB_1));
    Wait(0.1);
    EXPECT_THAT(Listed(), ElementsAre(8051, 8002));
    Wait(4);
    Picture("quests_tracker_done");

    Tap("Party");
    EXPECT_FALSE(Sees("Jelly for Mira"));
    Tap("Quests");
    EXPECT_TRUE(Sees("Jelly for Mira"));
}

TEST_F(TrackerTest, CountsContinueAfterAReconnect) {
    Join({.level = 5, .map = 102, .more = With({{MAIN, 8002, {2, 0}}, {SUB_1, 8051}})});
    Wait(1);
    OnServer([](::User& user) { PlayedBy(user).Of<QuestLog>().held.erase(SUB_1); });
    LoseConnection();
    UntilPlaying(102);
    EXPECT_THAT(Listed(), ElementsAre(8002));
    EXPECT_EQ(ArrowOf(8002), "Finger");
    Kill(Slime);
    EXPECT_THAT(Read(Slot(8002)), HasSubstr("(3/3)"));
    Kill(Bee, 2);
    EXPECT_THAT(Read(Slot(8002)), HasSubstr("Go to Brookfield"));
    Wait(4);
    Picture("quests_tracker_reconnected");
}

TEST_F(TrackerTest, StaysReachableInPortraitMode) {
    Join({.level = 5, .more = With({{MAIN, 8002, {2, 0}}, {SUB_1, 8101}})});
    Tap("Turn");
    Wait(5);
    Picture("quests_tracker_portrait");
    EXPECT_EQ(WhyNot(Slot(8101)), "");
    EXPECT_TRUE(Sees("Jelly for Mira"));
}

TEST_F(TrackerTest, HighlightBlinksLessAndLessOften) {
    Join();
    EXPECT_FALSE(Shows(8001, "Body/Highlight")); // the pointing finger has no highlight
    Tracker().AssertShowArrowEffect(0);
    Tracker().AssertShowArrowEffect(0);
    std::string blinks;
    for (int i = 0; i < 7; i++) {
        blinks += Shows(8001, "Body/Highlight") ? '*' : '.';
        for (int second = 0; second < 10; second++) Step(1.02);
    }
    EXPECT_EQ(blinks, "*.*..*.");
}

TEST_F(TrackerTest, EndMarkerOfTheStoryHasNoSlot) {
    Join({.level = 80, .more = With({{MAIN, 8036}})});
    HandIn(MAIN);
    EXPECT_THAT(Listed(), ElementsAre());
    Tracker().InitQuestList();
    EXPECT_THAT(Listed(), ElementsAre());
}

TEST_F(TrackerTest, LockedQuestRecommendsAFieldUntilItsLevel) {
    Join({.more = With({{MAIN, 8004}})});
    EXPECT_EQ(Read(Slot(8004)), "[Main] The Missing Scout Opens at level 3");
    Wait(4);
    Picture("quests_tracker_locked");
    WatchWindows();
    Tap(Slot(8004));
    EXPECT_THAT(Opened(), ElementsAre(Key(UIControlType::GAME_POPUP_FIELD_RECOMMENDATION)));
    OrvaneUIManager::Instance()->CloseAllUI();
    Own().SetLevel(3);
    Wait(0.5);
    EXPECT_THAT(Read(Slot(8004)), HasSubstr("Defeat Meadow Bee (0/3)"));
    EXPECT_FALSE(Tracker().GetBattleFieldQuestLevelLimitSlot());
}

TEST_F(TrackerTest, AfterTheStoryItShowsWaysToLevelUp) {
    Join({.level = 50, .more = With({{MAIN, 8034, {6, 6}}})});
    HandIn(MAIN);
    Wait(5);
    EXPECT_EQ(Read(Slot(8035)), "[Main] The Sign in the Square Opens at level 60");
    Tap(Slot(8035));
    Wait(1);
    Picture("quests_tracker_after_the_story");
    EXPECT_TRUE(Sees("Finish today's daily quests."));
}

TEST_F(TrackerTest, DungeonsAndRecipesOpenTheirWindowsInsteadOfAutoPlay) {
    ExpectError("Cannot find quest progress map index.");
    Join();
    WatchWindows();
    const auto tapped = [&](const std::function<void(QuestData&)>& change) {
        Give(change);
        Tap(Slot(HeldID(SUB_1)));
        Wait(0.5);
        OrvaneUIManager::Instance()->CloseAllUI();
        Wait(0.2);
        EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 0);
        return Opened();
    };
    EXPECT_THAT(tapped([](QuestData& row) { row.quest_progress_map_index = 203; }),
                ElementsAre(Key(UIControlType::GAME_POPUP_DUNGEON_RECOMMENDATION)));
    EXPECT_THAT(tapped([](QuestData& row) {
                    row.quest_complete_type_02 = 6;
                    row.quest_complete_type_id_02 = row.quest_complete_count_02 = 1;
                }),
                ElementsAre(Key(UIControlType::DIRECT_CRAFT_POPUP)));
    EXPECT_THAT(tapped([](QuestData& row) { row.quest_progress_map_index = 0; }), ElementsAre());
}

TEST_F(TrackerTest, TapSelectsTheQuestAndAReachedGoalOffersToContinue) {
    Join({.level = 5, .map = 102, .more = With({{MAIN, 8002, {2, 0}}, {SUB_1, 8101}})});
    Tap(Slot(8101));
    Tap(Slot(8002));
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 8002);
    EXPECT_FALSE(Slot(8101)->IsThisAutoPlayingQuest());
    EXPECT_EQ(ArrowOf(8002), "scene_icon_96");

    Wait(4);
    Kill(Slime);
    Wait(0.5);
    EXPECT_TRUE(Shows(8002, "Body/continueRequiredMark"));
    Picture("quests_tracker_continue");
    Tap("Next goal");
    Wait(0.5);
    EXPECT_FALSE(Sees("Next goal") || Slot(8002)->isContinuingRequired());
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 8002);

    QuestCommands::SendQuestGiveUpReq(Held(SUB_1));
    UseScreen(720, 1280);
    Tap("Turn");
    Wait(2);
    Kill(Bee, 2);
    Wait(2.5);
    EXPECT_TRUE(Sees("Hand it in"));
    Picture("quests_tracker_hand_in", {"Buff1"}); // this message covers the buffs for some seconds
    EXPECT_FALSE(Shows(8002, "Body/continueRequiredMark"));
    Wait(1);
    EXPECT_FALSE(Sees("Hand it in"));
    Me().playerAI->OnAutoEnd();
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 0);
    EXPECT_EQ(ArrowOf(8002), "Finger");
}

TEST_F(TrackerTest, CountDisappearsAtItsGoalAndLeavesTheButtonFree) {
    Join({.level = 5, .map = 102, .more = With({{MAIN, 8002, {1, 0}}})});
    Wait(5);
    Tap(Slot(8002));
    const auto notices = NotificationUI::OfField();
    Quests().AddQuestCount(MAIN, 1, 1);
    Wait(0.1);
    EXPECT_EQ(Read(notices->notification_Upper), "Jelly for Mira (2/3)");
    Quests().AddQuestCount(MAIN, 1, 1);
    Wait(0.2);
    EXPECT_TRUE(Sees("Next goal"));
    EXPECT_EQ(Read(notices->notification_Upper), "");
    notices->ShowSmallNotification("It is locked.");
    Wait(0.3);
    picturesShowNotices = true;
    Picture("quests_tracker_goal_and_line");
    const auto line = notices->notification_Upper->Object().GetInChildren<CustomTextMesh>();
    const Rect button = Tracker().uiView->questContinueButton->Object().Get<BoxCollider>()->WorldRect();
    EXPECT_LT(line->DrawnBounds().Max().y, button.y);
    BattleDisplay::Instance()->bd_OnScreenAlert.Play(BattleDisplay::eScreenAlertType::FEVER_TIME);
    notices->ShowSystemMessageNotify("The festival begins at noon.");
    Wait(1);
    EXPECT_TRUE(Sees("Next goal") && !Sees("festival"));
    Picture("quests_tracker_goal_and_fever");
    const auto word = BattleDisplay::Instance()->uiCam.camera->Object().Find("AlertUI/UIText");
    constexpr float half = 13; // half the visible width of the picture
    EXPECT_GT(word->Position().x - half, button.Right());
    WaitFor("festival");
    EXPECT_FALSE(Sees("Next goal"));
}

TEST_F(TrackerTest, ChangesBehindAWindowAreShownAfterItCloses) {
    Join({.level = 9, .map = 102, .more = With({{MAIN, 8001, {4, 0}}})});
    Wait(5);
    Tap(Slot(8001));
    Tap(Slot(8001)); // a double tap
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 8001);
    Wait(0.3);
    Tap(Slot(8001));
    Tap(Slot(8001)); // also a double tap
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 0);
    Wait(0.3);
    Tap(Slot(8001));
    Kill(Slime);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_FIELD_RECOMMENDATION);
    Wait(5);
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(2);
    EXPECT_TRUE(Sees("Hand it in"));
    Wait(2);
    EXPECT_FALSE(Sees("Hand it in"));
    EXPECT_EQ(ArrowOf(8001), "Finger") << "the hero continues to hunt until the player taps the tracker";
    Picture("quests_tracker_waits_for_a_touch");
}

TEST_F(TrackerTest, AutoQuestOptionStartsNewQuestsExceptTheFirstStoryQuest) {
    Join({.map = 102});
    Accept(8051);
    Quests().OnAcceptQuestForClient(Held(SUB_1));
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 0);
    UserGameSettings::SetIsProcessQuestAuto(true);
    Quests().OnAcceptQuestForClient(Held(MAIN));
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 0);
    Quests().OnAcceptQuestForClient(Held(SUB_1));
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 8051);
    Kill(Slime, 4);
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 8051);
    EXPECT_FALSE(Slot(8051)->isContinuingRequired());
}

TEST_F(TrackerTest, SelectionStaysIfGatheringStartsInTime) {
    Join({.map = 102});
    const auto gatherAfter = [&](double seconds) {
        Me().playerAI->OnCompleteAutoMove(eMAPEVENTType::GATHERING);
        Me().playerAI->OnAutoEnd();
        Wait(seconds);
        GatheringManager::Instance()->OnGatheringStart();
        return Tracker().nowPlayingAutoQuestID();
    };
    Tap(Slot(8001));
    EXPECT_EQ(gatherAfter(0.7), 0);
    Tap(Slot(8001));
    EXPECT_EQ(gatherAfter(0.5), 8001);
    Quests().AddQuestCount(MAIN, 1, 1); // continues at the next gathering point
    EXPECT_EQ(gatherAfter(0.5), 8001);
    GatheringManager::Instance()->CancelGatheringEvent(GatherCancelType::BATTLE);
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 0);

    UserGameSettings::SetIsProcessQuestAuto(true);
    Tap(Slot(8001));
    EXPECT_EQ(gatherAfter(0.5), 8001);
    Quests().AddQuestCount(MAIN, 1, 4);
    Quests().FulfillQuest(MAIN);
    EXPECT_EQ(Tracker().nowPlayingAutoQuestID(), 8001) << "it is still marked on the way back";
}
