#include "engine/BoxCollider.h"
#include "engine/Layers.h"
#include "engine/Rects.h"
#include "engine/draw/Camera.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/combat/ComboCounter.h"
#include "game/director/BattleDisplay.h"
#include "game/field/GameWorldCamInUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/menu/notices/LevelUpNotificationUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "game/party/PartyManager.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/travel/FieldPortalUI.h"
#include "game/travel/map/MapUIController.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Sight.h"

namespace {

/// The veteran hero, with the phone in portrait mode.
class UprightTest : public FieldTest {
protected:
    void JoinUpright(int map, int x) {
        Hero hero = Veteran();
        hero.map = map;
        hero.x = x;
        Join(hero);
        UseScreen(720, 1280);
        ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
        Wait(5); // the place's name is shown first
    }
    static Rect PlaceOf(std::string_view text) {
        for (const Sight::Text& each : Sight::SeenTexts())
            if (each.shown == text) return each.rect;
        ADD_FAILURE() << text << " isn't visible";
        return {};
    }
};

TEST_F(UprightTest, TargetNoticeAndHeroDontOverlap) {
    JoinUpright(102, 700);
    Hold("Attack", 0.5);
    const auto notices = NotificationUI::OfField();
    notices->AddNotification({NotificationType::NONE, 0, 5, "Something new", "The market"});
    WaitFor("Something new");
    notices->ShowSmallNotification("Auto play has stopped");
    WaitFor("Auto play has stopped"); // the count of a quest is shown first
    picturesShowNotices = true;
    Picture("upright-hunt");
    const Rect notice = PlaceOf("Auto play has stopped");
    for (const char* each : {"0%", "Something new", "Rowan"}) { // monster health, news and the hero's name
        const Rect place = PlaceOf(each);
        EXPECT_TRUE(place.y >= notice.Top() || place.Top() <= notice.y) << each;
    }
}

/// In landscape and in portrait mode.
TEST_F(UprightTest, LevelUpNoticeDoesntCoverTargetAndCombo) {
    Join({.level = 10, .map = 102});
    Wait(5);
    for (const bool upright : {false, true}) {
        if (upright) {
            UseScreen(720, 1280);
            ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
        }
        const auto card =
            As<LevelUpNotificationUI>(OrvaneUIManager::OpenUIControl(UIControlType::LEVELUP_POPUP));
        card->Show(JobBaseType::WARRIOR, 7, 40, 52, 12, 14, 1180, 1310, 1, 2);
        Wait(2.6);
        const auto slime = MonsterSpawnManager::Instance()->GetMonsterAIList().front();
        BattleFieldUI::Instance()->monsterHealthUI->TurnOnHpBarMonster(eHPBarType::NORMAL_MONSTER, slime);
        ComboCounter::Instance()->AddCombo(30);
        Wait(0.5);
        picturesShowNotices = true;
        Picture(upright ? "upright-new-level" : "new-level");
        const Rect lines = Union(PlaceOf("Level up!"), PlaceOf("Skill enchant points"));
        for (const char* each : {"100%", "30"}) EXPECT_FALSE(HasArea(Overlap(lines, PlaceOf(each)))) << each;
        if (upright) EXPECT_FALSE(HasArea(Overlap(lines, PlaceOf("Arin"))));
        OrvaneUIManager::Instance()->CloseAllUI();
        Wait(3.5); // until the combo has ended
        ComboCounter::Instance()->Reset();
    }
}

TEST_F(UprightTest, OnATabletTheChatDoesntCoverTheSkills) {
    JoinUpright(101, 1200);
    UseScreen(720, 960);
    Wait(0.5);
    for (const char* each : {"Skill1", "Skill2", "Pet1", "PadArea"}) EXPECT_EQ(WhyNot(each), "") << each;
}

TEST_F(UprightTest, HeroIsAboveTheChatOnEveryScreen) {
    JoinUpright(102, 700);
    const auto heightIn = [](const Kit2dCamera& camera, float y) { // relative height on the screen, 0 to 1
        return (y - camera.Object().Position().y) / camera.ScreenExtents().height + 0.5f;
    };
    for (const auto& [width, height] : {std::pair(720, 1280), {720, 960}, {800, 1280}, {540, 1200}}) {
        UseScreen(width, height);
        Wait(2);
        SceneObject* chat = nullptr;
        for (SceneObject* each : BattleFieldUI::Instance()->Object().Tree(false))
            if (each->name == "PortraitBFChattingUIView") chat = each;
        ASSERT_TRUE(chat);
        EXPECT_GE(heightIn(*StageMapCamera::Main()->tkCamera, Me().Object().Position().y) + 0.005f,
                  heightIn(*Kit2dCamera::OfUI(), chat->Get<BoxCollider>()->WorldRect().Top()))
            << width << " x " << height;
        Picture("upright-stands-" + std::to_string(width) + "x" + std::to_string(height));
    }
}

TEST_F(UprightTest, PartyBarLeavesRoomForOtherWidgets) {
    constexpr int woods = 103;
    Join({.level = 30, .map = woods, .x = 700});
    const auto parties = PartyManager::Instance();
    parties->Request_CreateParty();
    Settle();
    for (const int cid : {901, 902, 903})
        parties->JoinParty(std::make_shared<PartyMember>(cid, -1, 5, "Ada", JobBaseType{1}, GenderType{1}),
                           parties->g_ClientParty);
    OrvaneUIManager::Instance()->CloseAllUI(); // closes the party window
    Wait(0.5);
    Tap("Party");
    Wait(5);
    ComboCounter::Instance()->AddCombo(30);
    Wait(0.5);
    Picture("party-and-boss");
    const Rect count = PlaceOf("30");
    int pointers = 0;
    for (const auto& each : BattleDisplay::Instance()->bd_OffScreenPointer.Pool()) {
        if (!each->IsUsing() || !each->obj->ActiveInScene()) continue;
        const Rect pointer = Sight::OnScreen(*each->obj, RectOf(each->sprite->Bounds()));
        // including the word "combo"
        const Rect combo = RectBetween({count.x, count.y - count.height}, {count.Right(), count.Top()});
        EXPECT_FALSE(HasArea(Overlap(pointer, combo))) << "the pointers to the boss must not overlap the combo";
        pointers++;
    }
    EXPECT_EQ(pointers, 2);
    BattleFieldUI::Instance()->mapUIController->SetActiveMapUI(true);
    Wait(0.5);
    Picture("party-and-map");
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    Picture("upright-party-and-map");
    BattleFieldUI::Instance()->mapUIController->CloseMiniMap();
    ComboCounter::Instance()->AddCombo(30);
    Wait(0.5);
    Picture("upright-party-and-boss");
}

TEST_F(UprightTest, QuestsDontCoverTheJoystickBelowAnOpenMinimap) {
    Join(Veteran());
    Wait(5);
    for (const auto& [place, id] : {std::pair(eQuestPositionType::SUB_1, 8051), {eQuestPositionType::SUB_2, 8101}})
        Own().CharQuestInfo.AcceptQuest(
            std::make_shared<DCharQuest>(place, QuestDataManager::Instance()->GetQuestData_ByQuestID(id), -1, 0));
    Wait(1);
    EXPECT_TRUE(Sees("Too Many Slimes")) << "there is room for the third quest";
    BattleFieldUI::Instance()->mapUIController->SetActiveMapUI(true);
    Wait(0.5);
    EXPECT_FALSE(Sees("Too Many Slimes")) << "it would cover the pad";
    Picture("quests-and-map");
    const auto areaOf = [](const char* part) {
        for (const auto& each : BattleFieldUI::Instance()->Object().Root()->GetAllInChildren<Kit2dUIItem>())
            if (each->Object().name == part) return Sight::TouchArea(*each);
        ADD_FAILURE() << part;
        return Rect{};
    };
    const auto second = BattleFieldUI::Instance()->questUI->GetBattleFieldQuestSlot(8101)->m_btnMain->m_btnButton;
    EXPECT_GE(Sight::TouchArea(*second).y, areaOf("PadArea").Top());
}

TEST_F(UprightTest, WindowOpenedAtAPortalDoesntShowThePortalsName) {
    Join({.level = 30, .map = 103, .x = 700});
    Tap("Bag");
    Wait(1.5);
    Picture("bag-at-a-portal");
    for (const auto& portal : PortalManager::Instance()->g_PortalList())
        EXPECT_EQ(Layers::NameOf(portal->portalText->Object().layer), "NOT_IN_CLOSE_UPS");
}

TEST_F(UprightTest, ClosingTheChatRestoresAnOpenWindowsView) {
    JoinUpright(101, 1200);
    Tap("Bag");
    Wait(1.5);
    Picture("upright-bag");
    const auto seen = [] {
        const auto view = Scene::Find<GameWorldCamInUI>();
        return std::pair(view->worldCamera->Object().Position(), view->worldCamera->Projection()[0][0]);
    };
    const auto before = seen();
    Back();
    Wait(0.5);

    Tap("PortraitBFChattingUIView");
    Wait(1);
    Tap("Bag");
    Wait(1.5);
    CommonUtil::CloseUIByType(UIControlType::PORTRAIT_CHATTING_POPUP_UI);
    Wait(1);
    Picture("upright-bag-after-chat");
    EXPECT_NEAR(seen().first.x, before.first.x, 0.05);
    EXPECT_NEAR(seen().first.y, before.first.y, 0.05);
    EXPECT_NEAR(seen().second, before.second, 0.01);
}

TEST_F(UprightTest, LoadingScreenIsReadable) {
    JoinUpright(101, 1200);
    const auto page = GameSceneManager::Instance()->mapLoadingPageScreen;
    page->Show(true);
    page->SetProgress(0.4f);
    Wait(0.2);
    Picture("upright-loading", {"BattleFieldUI"}); // behind the loading screen
    EXPECT_GT(PlaceOf("40%").height, 12);
}

} // namespace
