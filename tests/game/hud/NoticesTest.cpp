#include "engine/BoxCollider.h"
#include "engine/Rects.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/director/BattleDisplay.h"
#include "game/hub/EnterHouse.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/NoticeRow.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/hud/notices/Notification_Bottom.h"
#include "game/hud/notices/WindowAnswers.h"
#include "game/menu/notices/BattlePowerMsgbar.h"
#include "game/menu/notices/LevelUpNotificationUI.h"
#include "game/party/PartyMsgBar.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/popups/Unasked.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "sample/server/account/Records.h"
#include "sample/server/housing/House.h"
#include "tests/support/FieldTest.h"
#include "tests/support/HudWorld.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/slots/CommonSlot.h"

using testing::ElementsAre;

static NotificationUI& Notices() { return *NotificationUI::OfField(); }

class NoticeBoxesTest : public HudWorld {
protected:
    std::vector<std::string> done;
    std::function<void()> Note(std::string what) {
        return [this, what] { done.push_back(what); };
    }
    static size_t SlotsShown() { return Notices().Object().GetAllInChildren<CommonSlot>().size(); }
};

TEST_F(NoticeBoxesTest, NewLineReplacesTheLastOne) {
    Notices().ShowQuestCounter("Slimes", 0, 5);
    Notices().ShowQuestCounter("Slimes", 5, 5);
    EXPECT_FALSE(Sees("Slimes"));
    Notices().ShowSmallNotification("First", Note("first"));
    Notices().ShowQuestCounter("Slimes", 3, 5);
    Wait(0.1);
    EXPECT_THAT(done, ElementsAre("first"));
    EXPECT_EQ(Read("notification_Upper"), "Slimes (3/5)") << "the previous line must not overlap";
    Wait(4);
    EXPECT_FALSE(Sees("First") || Sees("Slimes"));
    Notices().ShowSmallNotification("Again");
    EXPECT_EQ(Notices().notification_Upper->Object().ChildCount(), 2); // line objects are reused
}

TEST_F(NoticeBoxesTest, TurningOffDropsAllLinesExceptForcedOnes) {
    const auto addMore = [this] {
        Notices().AddNotification({NotificationType::NONE, 0, 5, "Late", "", Note("late")});
    };
    Notices().AddNotification({NotificationType::NONE, 0, 5, "One", "", Note("one")});
    Notices().AddNotification({NotificationType::TEAM_REVIVAL, 0, 5, "Two", "", addMore});
    Notices().AddNotification({NotificationType::QUEST, 0, 5, "Three", "x", Note("three")});
    Notices().TurnOff();
    EXPECT_THAT(done, ElementsAre("one", "three"));
    Notices().AddNotification({NotificationType::BASIC, 0, 0, "Dropped"});
    // the same key as the dropped notice, but another type
    Notices().AddNotification({NotificationType::BASIC_FORCE, 0, 0, "Forced"});
    Wait(0.1);
    EXPECT_TRUE(Sees("Forced"));

    Notices().Object().SetActive(false);
    Notices().AddNotification({NotificationType::FIELDRAID_RANKING_RESULT, 3, 2});
    Notices().Object().SetActive(true);
    Notices().TurnOn();
    Wait(1);
    EXPECT_TRUE(Sees("Your place: No. 3"));
    EXPECT_FALSE(Sees("Dropped") || Sees("Late"));
}

TEST_F(NoticeBoxesTest, CallbackCanCloseAndRefillItsBox) {
    Notices().AddNotification({NotificationType::NONE, 0, 0.1f, "One", "", [this] {
        Notices().notification_Middle->QuitShowingCoroutine();
        for (const char* each : {"two", "three"})
            Notices().AddNotification({NotificationType::NONE, 0, 1, each, "", Note(each)});
    }});
    Wait(1.6);
    EXPECT_THAT(done, ElementsAre("two"));
    Wait(1);
    EXPECT_THAT(done, ElementsAre("two", "three"));
}

TEST_F(NoticeBoxesTest, ItemsAreShownInPagesOfEight) {
    for (int i = 0; i < 9; i++) Notices().PutItem(GiftData(E_GIFT_TYPE::ITEM, 3001, 1));
    Notices().ShowItemNotification("", Note("mail"), 3);
    Notices().ShowItemNotification(GiftData(E_GIFT_TYPE::GOLD, 0, 5), "Gold", Note("gold"), 3);
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL));
    EXPECT_EQ(SlotsShown(), 8u);
    TapAt({0, 0});
    Wait(0.1);
    EXPECT_EQ(SlotsShown(), 2u);
    Wait(3.1);
    EXPECT_THAT(done, ElementsAre("mail", "gold"));

    Notices().PutItem(GiftData(E_GIFT_TYPE::ITEM, 3001, 1));
    Notices().TurnOff();
    Notices().TurnOn();
    Notices().ShowItemNotification(GiftData(E_GIFT_TYPE::GOLD, 0, 5), "Gold", {}, 3);
    EXPECT_EQ(SlotsShown(), 1u);
}

TEST_F(NoticeBoxesTest, ServerMessagesWaitForTheHud) {
    GSObject drop, message;
    drop.PutInt("1", 7);
    drop.PutString("2", "Isa");
    drop.PutByte("3", 1);
    drop.PutInt("4", 1002);
    Hud().HideBattleFieldContainer();
    CoroutineManager::Instance()->AddGlobalCoroutine(
        NotificationUI::CoWaitingForNotification([&] { Notices().ShowDropMsg(drop); }));
    Wait(0.1);
    EXPECT_FALSE(Sees("has found"));
    Hud().ShowBattleFieldContainer();
    WaitFor("has found Iron Sword!");

    message.PutByte("1", 1);
    message.PutString("2", "Back at noon");
    Notices().ShowSystemMsg(message);
    WaitFor("Back at noon");
    Tap("OK");
}

TEST_F(NoticeBoxesTest, AttendanceRewardIsShownOnce) {
    AccountDataManager::Instance()->AttendanceRewardID = 2;
    Notices().AttendanceNotification();
    Notices().AttendanceNotification();
    EXPECT_EQ(SlotsShown(), 1u);
}

struct NoticesTest : FieldTest {
    NoticesTest() { picturesShowNotices = true; }
};

TEST_F(NoticesTest, NewsWaitsForTutorialTexts) {
    Join();
    Wait(5); // the place's name is shown first
    Tutorial()->TutorialUI()->ActivateInfoMsg(true, "Here is the menu.");
    Notices().ShowSystemMessageNotify("The festival begins at noon.");
    Wait(1);
    EXPECT_FALSE(Sees("festival"));
    Tutorial()->TutorialUI()->ActivateInfoMsg(false); // now the tutorial highlights a button
    Wait(1);
    EXPECT_FALSE(Sees("festival"));
    Tutorial()->TutorialUI()->ActivateGameUIBlackScr(false);
    WaitFor("festival");
}

TEST_F(NoticesTest, NoticesFromWhileThePhoneSleptAreShownAfterwards) {
    Join();
    Wait(5);
    PartyMsgBar::Show(3, "You have been removed from the party.");
    Frame(120);
    Wait(2);
    EXPECT_TRUE(Sees("You have been removed"));
    Wait(1.5);
    EXPECT_FALSE(Sees("You have been removed"));
    {
        const Unasked push;
        OrvaneUIManager::YesNoPopup("Do you want to come along?", [] {});
    }
    Frame(120);
    EXPECT_NE(WhyNot("YesButton"), "") << "the touch that wakes the phone must not answer the question";
    Wait(1);
    EXPECT_EQ(WhyNot("YesButton"), "");
}

TEST_F(NoticesTest, LongLineDoesntCoverTheQuests) {
    Join();
    Wait(5);
    Notices().ShowSystemMessageNotify(
        "Isa#1042 has found the Star Sword in the Root Cellar, and the festival begins at noon.");
    Wait(0.5);
    Picture("notice_long");
    const auto quest = BattleFieldUI::Instance()->questUI->GetBattleFieldQuestSlotByIdx(0);
    const auto line = Notices().serverNotification->Object().GetInChildren<CustomTextMesh>();
    EXPECT_GT(line->DrawnBounds().Min().x,
              quest->m_btnMain->m_btnButton->Object().Get<BoxCollider>()->WorldRect().Right());
}

TEST_F(NoticesTest, MapNameAndReceivedItemsAreShown) {
    Join({.job = 2, .level = 6, .x = 1200, .y = 784});
    WaitFor("Safe zone");
    Wait(0.6);
    Picture("notice_map");
    WaitUntilGone("Safe zone");

    for (const int id : {1002, 3001, 3002}) Notices().PutItem(GiftData(E_GIFT_TYPE::ITEM, id, id > 3000 ? 5 : 1));
    Notices().ShowItemNotification(GiftData(E_GIFT_TYPE::GOLD, 0, 250), "Quest reward", {}, 1);
    Notices().AddNotification({NotificationType::ITEM, 1002, 2});
    Notices().ShowSystemMessageNotify("The festival begins at noon.");
    Notices().ShowQuestCounter("Green Slime", 3, 5);
    Wait(0.2);
    Picture("notice_gains");
    EXPECT_FALSE(Sees("attack 25") || Sees("festival")) << "one notice after the other";
    WaitFor("attack 25");
    Picture("notice_item");
    WaitFor("festival");
    Notices().ShowQuestCounter("Green Slime", 4, 5);
    Wait(0.2);
    Picture("notice_lines");
    Tap("Turn");
    Wait(2);
    Notices().ShowItemNotification(GiftData(E_GIFT_TYPE::GOLD, 0, 250), "Quest reward", {}, 1);
    Notices().ShowQuestCounter("Green Slime", 4, 5);
    Wait(0.2);
    Picture("notice_portrait");
    WaitUntilGone("Quest reward");
    for (const int id : {1002, 3001, 4001, 3003, 4002, 3002, 3101, 4003})
        Notices().PutItem(GiftData(E_GIFT_TYPE::ITEM, id, id > 3000 ? 5 : 1));
    Notices().ShowItemNotification(GiftData(E_GIFT_TYPE::GOLD, 0, 250), "Quest reward", {}, 1);
    WaitFor("Quest reward");
    Wait(0.2);
    Picture("notice_portrait_many");
    Notices().AddNotification({NotificationType::NONE, 0, 2, "Brookfield", "Safe zone"});
    WaitFor("Safe zone");
    Wait(0.5);
    Picture("notice_portrait_map");
    WaitUntilGone("Safe zone");
    Notices().AddNotification({NotificationType::PET, 9001, 3});
    WaitFor("Pip");
    Wait(0.3);
    Picture("notice_portrait_pet");
    const auto placeOf = [](std::string_view name) {
        for (const SceneObject* each : BattleFieldUI::Instance()->Object().Tree(false))
            if (each->name == name) return each->Get<BoxCollider>()->WorldRect();
        throw std::logic_error(std::string(name));
    };
    EXPECT_GT(placeOf("yesButton").y, placeOf("PortraitBFChattingUIView").Top())
        << "the notice doesn't cover the small chat";
}

TEST_F(NoticesTest, NewsWaitsForWindowsAndRepliesDontCoverThem) {
    Join({.job = 2, .level = 6, .x = 1200, .y = 784});
    WaitFor("Safe zone");
    Tap("Mail"); // while the place's name is shown
    Wait(0.5);
    EXPECT_FALSE(Sees("Safe zone"));
    Notices().ShowItemNotification(GiftData(E_GIFT_TYPE::GOLD, 0, 250), "Quest reward", {}, 2);
    Notices().ShowSystemMessageNotify("The festival begins at noon.");
    Notices().ShowSystemMessageNotify("It ends at midnight.");
    const auto tellAtOnce = [this](const std::string& picture) {
        PartyMsgBar::Show(3, "You have joined a party.");
        Notices().ShowSmallNotification("It is locked.");
        Wait(0.3);
        EXPECT_TRUE(Sees("It is locked.") && !Sees("You have joined")) << "the latest notice is shown first";
        Picture(picture);
        WaitFor("You have joined a party.");
        Wait(0.1);
        Picture(picture + "_party");
        EXPECT_FALSE(Sees("Quest reward") || Sees("festival") || Sees("midnight"));
        WaitUntilGone("You have joined a party.");
    };
    tellAtOnce("notice_window");
    WindowAnswers::Say("The house is wider", "There is more room now.", 2);
    WindowAnswers::ShowItems(GiftData(E_GIFT_TYPE::GOLD, 0, 40), "From the event box", 2);
    Wait(0.3);
    EXPECT_TRUE(Sees("From the event box")) << "shown at once, as the player tapped a button of this window";
    Picture("notice_window_gains");
    WaitFor("There is more room now.");
    Wait(0.5);
    Picture("notice_window_title");
    EXPECT_FALSE(Sees("Quest reward") || Sees("festival"));
    WaitUntilGone("There is more room now.");
    AskWithPrice("Buy one more?", 20, PayType::DIA, {});
    WindowAnswers::ShowItems(GiftData(E_GIFT_TYPE::GOLD, 0, 40), "From the event box", 2);
    Wait(0.5);
    EXPECT_TRUE(Sees("Buy one more?") && !Sees("From the event box"))
        << "late gifts wait until the question is answered";
    Tap("Close");
    WaitFor("From the event box");
    WaitUntilGone("From the event box");
    OrvaneUIManager::YesNoPopup("Do you want to leave?");
    Wait(0.5);
    tellAtOnce("notice_question");
    Tap("Cancel");
    Back();
    const auto talk = std::make_shared<CreateData>(UIControlType::COMMON_TALK_UI2);
    talk->Put("START_TALK_ID", 1101);
    OrvaneUIManager::OpenUIControl(talk);
    Wait(1);
    Notices().ShowSmallNotification("It is locked.");
    Wait(0.3);
    EXPECT_TRUE(Sees("It is locked."));
    Picture("notice_talk");
    OrvaneUIManager::Instance()->CloseAllUI();
    for (const char* each : {"Quest reward", "festival", "midnight"}) {
        WaitFor(each);
        EXPECT_FALSE(Sees("Safe zone")) << "the place's name isn't repeated after such a long time";
    }
}

TEST_F(NoticesTest, PortraitChatDoesntDelayNotices) {
    Join({.x = 1200, .y = 784});
    UseScreen(720, 1280);
    Tap("Turn");
    Wait(5); // the place's name is shown first
    OrvaneUIManager::Instance()->g_bCanLoad = true;
    Tap("PortraitBFChattingUIView");
    Wait(1);
    ASSERT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::PORTRAIT_CHATTING_POPUP_UI));
    Notices().ShowSystemMessageNotify("The festival begins at noon.");
    Notices().ShowSmallNotification("It is locked.");
    WaitFor("festival");
    Wait(0.3);
    Picture("notice_portrait_chat");
    const auto notice = As<LevelUpNotificationUI>(OrvaneUIManager::OpenUIControl(UIControlType::LEVELUP_POPUP));
    notice->Show(JobBaseType::WARRIOR, 6, 40, 46, 12, 12, 1180, 1240, 0, 2);
    Wait(3);
    EXPECT_EQ(Read("Row1"), "Attack 40 46");
}

TEST_F(NoticesTest, OnlyBetterEquipmentIsOffered) {
    Join({.job = 7, .level = 6}); // a temple knight with sword 1001; he can also use knights' items
    Wait(5);                      // the place's name is shown first
    const std::tuple<const NotificationType*, int, const char*> cases[] = {
        {NotificationType::ITEM, 1002, "attack 25(15    )"},
        {NotificationType::ITEM, 1001, nullptr},       // the same sword
        {NotificationType::ITEM_FORCE, 1001, nullptr}, // not even if forced
        {NotificationType::ITEM, 1006, nullptr},       // only for warriors
        {NotificationType::ITEM_FORCE, 1006, "(1    )"},
        {NotificationType::ITEM, 3001, nullptr},
        {NotificationType::ITEM_FORCE, 3001, "Potion"},
    };
    for (const auto& [type, id, text] : cases) {
        int ended = 0;
        InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::ITEM);
        Notices().AddNotification({type, id, 5, "", "", [&] { ended++; }});
        Wait(0.05);
        EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::ITEM));
        EXPECT_EQ(ended, text ? 0 : 1) << id;
        if (!text) continue;
        EXPECT_THAT(Read("notification_Bottom"), testing::HasSubstr(text));
        Tap("notification_Bottom/yesButton");
        EXPECT_EQ(ended, 1);
        if (OrvaneUIManager::Instance()->IsActiveUIItem()) Back(); // closes the bag
    }
}

TEST_F(NoticesTest, NewPetNoticeWaitsLongerThanAnItemNotice) {
    Join({.job = 2, .level = 6, .x = 1200, .y = 784});
    Wait(5); // the place's name is shown first
    const auto find = [&](const std::shared_ptr<GSObject>& gain) {
        gain->PutInt("0", 424242);
        gain->PutInt("e", 1);
        const auto deaths = std::make_shared<GSArray>(std::vector<GSDataWrapper>{gain});
        Push(Protocol::MONSTER_DEATH_INFO, Keys({{"md", deaths}}));
    };
    std::optional<NoticeTurn> other(NoticeTurn::Question);
    find(WireRecords::Gained(OwnedItem{.serial = 8, .id = 1002}));
    find(WireRecords::Gained(OwnedPet{.serial = 9, .id = 9001}));
    Wait(60);
    find(WireRecords::Gained(OwnedItem{.serial = 10, .id = 1002}));
    find(WireRecords::Gained(OwnedPet{.serial = 11, .id = 9001}));
    other.reset();
    WaitFor("Pip");
    Picture("notice_new_pet");
    WaitUntilGone("Pip");
    WaitFor("attack 25");
    Tap("notification_Bottom/yesButton"); // opens the bag, which doesn't show pets
    Wait(1);
    Back();
    WaitFor("Pip");
}

TEST_F(NoticesTest, SecondLevelUpIsShownForTheFullTime) {
    Join({.job = 2, .level = 6, .x = 1200, .y = 784});
    Wait(5);
    const auto rise = [](int level) { CharacterManager::Instance()->CharacterLevelUp(Own().CID, level, 1000, 0); };
    const auto staysFor = [this](double seconds) {
        double seen = 0;
        for (; Sees("Level up!"); seen += 0.1) Wait(0.1);
        return seen >= seconds;
    };
    rise(7);
    WaitFor("Level up!");
    Wait(5);
    rise(8); // just before the notice ends
    EXPECT_TRUE(staysFor(5));
    rise(9);
    WaitFor("Level up!");
    Wait(6);
    ASSERT_TRUE(Sees("Level up!"));
    rise(10); // while the notice is disappearing
    EXPECT_TRUE(staysFor(5));
}

TEST_F(NoticesTest, QuestButtonCanBeTappedNextToNotices) {
    Join({.job = 2, .level = 6, .x = 1200, .y = 784});
    Wait(5);
    Own().CharQuestInfo.FulfillQuest(eQuestPositionType::MAIN);
    GameSceneManager::Instance()->isPlayingMapEvent = true; // as in a dungeon: the button stays until it is tapped
    BattleFieldUI::Instance()->questUI->ShowContinueButton(
        Own().CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, false));
    Wait(1);
    EXPECT_TRUE(CanTap("questContinueButton"));
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 7, 1000, 0);
    Wait(8);
    EXPECT_FALSE(Sees("Level up!")) << "the player sees the button first";
    WaitFor("Level up!");
    Wait(1.5);
    Picture("notice_goal_level");
    EXPECT_TRUE(CanTap("questContinueButton"));
    WaitUntilGone("Level up!");
    Notices().ShowItemNotification(GiftData(E_GIFT_TYPE::GOLD, 0, 250), "Quest reward", {}, 2);
    WaitFor("Quest reward");
    Wait(0.3);
    Picture("notice_goal_gains");
    const auto band = Notices().Object().Find("HidableNotification/News/notification_Middle2/alarmBoxGO/Band");
    EXPECT_LT(Placed(RoomOf(*band), band->Matrix()).Top(), ClearOfNotices::Button()->y);
    Notices().ShowSystemMessageNotify("Isa#1042 has found the Star Sword in the Root Cellar!");
    WaitFor("Star Sword");
    Wait(0.3);
    Picture("notice_goal_server");
}

TEST_F(NoticesTest, LevelUpNoticeWaitsForWindows) {
    Join({.job = 2, .level = 6, .x = 1200, .y = 784});
    WaitFor("Safe zone");
    Tap("Mail");
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 7, 1000, 0);
    Wait(4);
    EXPECT_FALSE(Sees("Level up!"));
    Back();
    Wait(4); // the place's name is shown first
    WaitFor("Level up!");
    OrvaneUIManager::YesNoPopup("Do you want to leave?"); // a confirmation popup that opens automatically
    Wait(6);
    EXPECT_FALSE(Sees("Level up!"));
    Tap("Cancel");
    WaitFor("Level up!");
    Wait(1);
    Picture("notice_level_up_after_window");
}

TEST_F(NoticesTest, ReadLevelUpNoticeDoesntReappear) {
    Join({.job = 2, .level = 6, .x = 1200, .y = 784});
    Wait(5);
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 7, 1000, 0);
    WaitFor("Level up!");
    Wait(3);
    OrvaneUIManager::YesNoPopup("Join our party?"); // a confirmation popup that opens automatically
    Wait(1);
    Tap("Cancel");
    Wait(1);
    EXPECT_FALSE(Sees("Level up!") || OrvaneUIManager::CheckUIControl(UIControlType::LEVELUP_POPUP));
}

TEST_F(NoticesTest, NoNoticesOnTheLoadingScreen) {
    Join({.job = 2, .level = 6, .x = 1200, .y = 784});
    WaitFor("Safe zone");
    const auto world = GameSettingsManager::Instance();
    auto& alert = BattleDisplay::Instance()->bd_OnScreenAlert;
    world->ProcessStartGame();
    alert.Play(BattleDisplay::eScreenAlertType::DUNGEON_ENTER_TYPE2);
    int frames = 0;
    for (; world->IsDuringMapProcess(); frames++) {
        Wait(0.02);
        if (world->IsDuringMapProcess()) EXPECT_FALSE(Sees("Safe zone") || Sees("Beat the Clock")) << frames;
    }
    EXPECT_GT(frames, 10);
    WaitFor("Beat the Clock");
    Wait(1);
    EXPECT_FALSE(Sees("Safe zone")) << "it would cover the goal";
    alert.Stop();
    WaitUntilGone("Beat the Clock");
    WaitFor("Safe zone");
}

TEST_F(NoticesTest, NewsSurvivesAPortalAndFollowsTheNewMapsName) {
    Join({.job = 2, .level = 6, .x = 1200, .y = 784});
    WaitFor("Safe zone");
    Notices().AddNotification({NotificationType::NONE, 0, 2, "Books are open", "to you"});
    TakePortal(1);
    WaitFor("Willow Meadow");
    WaitFor("Suggested level");
    EXPECT_FALSE(Sees("Safe zone") || Sees("Books are open"));
    WaitFor("Books are open");
    WaitUntilGone("Books are open");

    std::optional<NoticeTurn> other(NoticeTurn::Question);
    Notices().ShowItemNotification(GiftData(E_GIFT_TYPE::GOLD, 0, 250), "Quest reward", {}, 3);
    TakePortal(5);
    Wait(1);
    other.reset();
    WaitFor("Safe zone");
    EXPECT_FALSE(Sees("Quest reward")) << "notices in other boxes must wait, too";
    WaitFor("Quest reward");
}

TEST_F(NoticesTest, PendingMapNameIsDroppedOnLeavingTheMap) {
    std::optional<NoticeTurn> other(NoticeTurn::Question);
    Hero hero{.x = 1200, .y = 784};
    hero.more = [](::User& user, OwnedCharacter&) { House::Of(user).Buy(50001); };
    Join(hero);
    Wait(1);
    HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, Own().CID, "");
    ASSERT_TRUE(UntilScene(GameScene::House));
    Wait(5);
    other.reset();
    Wait(1);
    EXPECT_FALSE(Sees("Safe zone"));
    Notices().AddNotification({NotificationType::NONE, 0, 2, "Books are open", "to you"});
    WaitFor("Books are open");
    WaitUntilGone("Books are open");
}

TEST_F(NoticesTest, LevelUpNoticeShowsTheNewStats) {
    Join({.level = 5, .x = 1200, .y = 784});
    Wait(4);
    const auto notice = As<LevelUpNotificationUI>(OrvaneUIManager::OpenUIControl(UIControlType::LEVELUP_POPUP));
    notice->Show(JobBaseType::WARRIOR, 6, 40, 46, 12, 12, 1180, 1240, 0, 2);
    const Vector2 sky{0, 150}; // taps here go through the notice to the NPC behind it
    TapAt(sky);                // the notice ignores taps at first
    Wait(3);
    EXPECT_EQ(Read("Row1"), "Attack 40 46");
    EXPECT_FALSE(Sees("Defence") || Sees("Skill points"));
    Notices().ShowSmallNotification("It is locked.");
    Wait(0.3);
    picturesShowNotices = true;
    Picture("notice_beside_level_up");
    picturesShowNotices = false;
    notice->Refresh(JobBaseType::WARRIOR, 7, 40, 52, 12, 14, 1180, 1310, 1, 2);
    Wait(0.1);
    Picture("notice_level_up");
    TapAt(sky);
    Wait(1);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::LEVELUP_POPUP));

    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_FIELD_RECOMMENDATION);
    Wait(0.5);
    Picture("level_up_recommendation");
    Tap("Places/Go");
    WaitFor("Hunting grounds for you");
    Picture("level_up_hunting_grounds");
    Back();
    Tap("HotTime/Go");
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_FIELD_RECOMMENDATION));
}

TEST_F(NoticesTest, BattlePowerCountsUpToItsNewValue) {
    Join({.level = 5, .x = 1200, .y = 784});
    BattlePowerMsgbar& bar = *BattleFieldUI::Instance()->m_BattlePowerMsgBar;
    CharacterBattlePower& power = CharacterManager::Instance()->MyStats()->RealStat().m_BattlePower;
    const int first = power.m_nFinalBattlePower();
    bar.Lock();
    power.Finish(first + 1500, true);
    power.Finish(first + 1200, true);
    Wait(1);
    EXPECT_FALSE(Sees("Battle power"));
    bar.UnLock();
    Wait(1);
    EXPECT_EQ(Read("m_textRightValue"), Format("Battle power {0:n0} (+1,200)", first + 1200));
    Picture("battle_power");
    Wait(1.5);
    power.Finish(first, true);
    power.Finish(first + 1200, true);
    Wait(0.5); // the battle power is back at its old value, so no change is shown
    EXPECT_FALSE(Sees("Battle power"));
    power.Finish(first, true);
    WaitFor("(-1,200)");
    WaitUntilGone("(-1,200)");
    power.Finish(first + 300, false); // a change by a new level isn't shown
    power.Finish(first + 400, true);
    power.Finish(first + 900, false); // another level, before the change is shown
    WaitFor("(+100)");
    Wait(0.7);
    EXPECT_EQ(Read("m_textRightValue"), Format("Battle power {0:n0} (+100)", first + 900));
    power.Finish(first + 1600, false); // a third level, while the change is shown
    Wait(0.7);
    EXPECT_EQ(Read("m_textRightValue"), Format("Battle power {0:n0} (+100)", first + 1600));
}
