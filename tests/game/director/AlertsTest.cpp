#include "game/effects/CutInManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/ValueSets.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "tests/game/director/DirectorTest.h"

TEST_F(DirectorInFieldTest, EachAlertShowsItsOwnPartsAndTexts) {
    InTheMeadow();
    const struct {
        Alert type;
        const char *picture, *parts, *text;
    } alerts[] = {
        {Alert::EPIC_BOSS, "epic", "Window TextBG2 TextBG3a TextBG3b UIText2 TitleTMesh DescTMesh ", "Join forces"},
        {Alert::WARNING, "warning", "Window ", nullptr},
        {Alert::DUNGEON_SUCCESS, "clear", "TextBG UIText ", nullptr},
        {Alert::HOTTIME, "hot_time", "TextBG4 UIText DescTMesh ", "Experience +50%"},
        {Alert::FEVER_TIME, "fever", "TextBG4 UIText DescTMesh ", nullptr},
        {Alert::RAID_BOSS, "raid", "TextBG2 TextBG3a TextBG3b TitleTMesh DescTMesh ", "Raid Boss"},
        {Alert::DUNGEON_ENTER_TYPE2, "floor", "TextBG2 TitleTMesh DescTMesh ", "Beat the Clock"},
        {Alert::DUNGEON_BOSS, "boss", "TextBG2 TextBG3a TextBG3b UIText2 DescTMesh ", "The master of this floor"},
    };
    for (const auto& [type, picture, parts, text] : alerts) {
        Director().bd_OnScreenAlert.Play(type);
        Wait(0.6);
        const auto layout = Director().uiCam.camera->Object().Find("AlertUI");
        std::string shown;
        for (int i = 0; i < layout->ChildCount(); i++)
            if (layout->Child(i)->ActiveInScene()) shown += layout->Child(i)->name + " ";
        EXPECT_EQ(shown, parts) << picture;
        EXPECT_TRUE(!text || Sees(text)) << picture;
        Still(std::string("alert_") + picture);
    }
}

TEST_F(DirectorTest, AlertsDontChangeTheCountOfOtherEffects) {
    auto& alert = Director().bd_OnScreenAlert;
    Director().SetIsDoingCameraEffect(1);
    Director().onEffectEnd.Add(nullptr, Counted());
    alert.Play(Alert::WARNING);
    alert.Play(Alert::DUNGEON_BOSS);
    Wait(1);
    EXPECT_EQ(Director().isDoingCameraEffect(), 2);
    alert.Stop();
    Wait(1);
    alert.Play(Alert::DUNGEON_FAIL, {}, true);
    Wait(2);
    alert.Reset();
    EXPECT_EQ(Director().isDoingCameraEffect(), 1);
    EXPECT_EQ(calls, 0);
    Director().SetIsDoingCameraEffect(-3);
    EXPECT_EQ(Director().isDoingCameraEffect(), 0);
    EXPECT_EQ(calls, 1);
}

TEST_F(DirectorTest, FloorBannerStaysUntilStoppedThenARaidAlertShows) {
    auto& alert = Director().bd_OnScreenAlert;
    alert.Play(Alert::DUNGEON_ENTER_TYPE1, Counted());
    Wait(10);
    EXPECT_TRUE(Sees("Hold Out to the End"));
    alert.Play(Alert::RAID_BOSS);
    Wait(0.3);
    EXPECT_FALSE(Sees("Get ready"));
    EXPECT_EQ(calls, 0);
    Wait(0.4);
    EXPECT_EQ(calls, 1);

    alert.Play(Alert::RAID_BOSS, Counted());
    Wait(0.6);
    EXPECT_TRUE(Sees("Raid Boss"));
    Wait(6);
    EXPECT_FALSE(Sees("Raid Boss"));
    EXPECT_EQ(calls, 1);
    Wait(0.6);
    EXPECT_EQ(calls, 2);
}

TEST_F(DirectorTest, AlertsAreHiddenBehindOpenPopups) {
    auto& alert = Director().bd_OnScreenAlert;
    const auto ask = [] { OrvaneUIManager::YesNoPopup("Do you want to leave?"); };
    ask();
    Wait(0.5);
    alert.Play(Alert::EPIC_BOSS);
    Wait(3);
    EXPECT_FALSE(Sees("A mighty foe"));
    Tap("Cancel");
    Wait(0.6);
    EXPECT_TRUE(Sees("A mighty foe"));
    Wait(8);
    alert.Play(Alert::DUNGEON_BOSS);
    Wait(0.6);
    EXPECT_TRUE(Sees("The master of this floor"));
    ask();
    Wait(0.5);
    EXPECT_FALSE(Sees("The master of this floor"));
    Tap("Cancel");
    alert.Stop();
}

TEST_F(DirectorInFieldTest, BossAlertEndsWithAMapChange) {
    InTheMeadow();
    auto& alert = Director().bd_OnScreenAlert;
    alert.Play(Alert::RAID_BOSS);
    Wait(0.6);
    EXPECT_TRUE(Sees("A mighty foe"));
    TakePortal(5);
    EXPECT_FALSE(alert.IsPlaying());
}

TEST_F(DirectorInFieldTest, LeavingTheFieldEndsTheAlertWithoutItsCallback) {
    InTheMeadow();
    auto& alert = Director().bd_OnScreenAlert;
    alert.Play(Alert::DUNGEON_ENTER_TYPE2, Counted());
    Wait(1);
    EXPECT_TRUE(Sees("Beat the Clock"));
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    EXPECT_TRUE(UntilScene(GameScene::Login));
    Wait(1);
    EXPECT_FALSE(Sees("Beat the Clock"));
    EXPECT_EQ(calls, 0);
}

TEST_F(DirectorInFieldTest, AlertsDontCoverTheLoadingScreen) {
    InTheMeadow();
    const auto page = GameSceneManager::Instance()->mapLoadingPageScreen;
    for (const auto& [type, portal] : {std::pair{Alert::HOTTIME, 5}, {Alert::EPIC_BOSS, 1}}) {
        Director().bd_OnScreenAlert.Play(type);
        Wait(0.6);
        const auto layout = Director().uiCam.camera->Object().Find("AlertUI");
        EXPECT_TRUE(layout->ActiveInScene());
        MAPEVENT way{};
        way.No = portal;
        Hub().Request_Move_FieldMap(way);
        Until([&] { return page->Object().ActiveSelf(); });
        const bool hasCome = Until([&] {
            EXPECT_FALSE(page->Object().ActiveSelf() && layout->ActiveInScene());
            return !page->Object().ActiveSelf();
        });
        EXPECT_TRUE(hasCome);
        Wait(8);
    }
}

TEST_F(DirectorTest, AlertsRunHiddenDuringAGuideAndSurviveADownload) {
    auto& alert = Director().bd_OnScreenAlert;
    alert.Play(Alert::RAID_BOSS, Counted(), true);
    Wait(0.3);
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles();
    Wait(1.6);
    EXPECT_EQ(calls, 1);

    (*Lessons::OnStartGuideTutorial)();
    alert.Play(Alert::RAID_BOSS);
    Wait(0.6);
    EXPECT_FALSE(Sees("Raid Boss"));
    (*Lessons::OnFinishGuideTutorial)();
    alert.Play(Alert::RAID_BOSS);
    Wait(0.6);
    EXPECT_TRUE(Sees("Raid Boss"));
}

TEST_F(DirectorInFieldTest, CutInShowsTheJobForItsDuration) {
    const auto cutIn = CutInManager::Instance();
    InTheMeadow();
    std::shared_ptr<Texture> last;
    for (int job = 1; job <= 12; job++)
        for (const auto gender : {GenderType::MALE, GenderType::FEMALE}) {
            cutIn->ActivateCutIn(static_cast<JobBaseType>(job), gender, 2);
            EXPECT_NE(std::exchange(last, cutIn->charIllust->texture), cutIn->charIllust->texture);
            EXPECT_EQ(cutIn->background->SpriteName(), std::string("combo_bg_") + " 123411223344"[job]);
            if (job <= 4 && job % 2 == static_cast<int>(gender) % 2) {
                Wait(0.1);
                Still("cutin_" + std::to_string(job));
            }
        }
    Wait(1.9);
    EXPECT_TRUE(cutIn->container->ActiveSelf());
    Wait(0.4);
    EXPECT_FALSE(cutIn->container->ActiveSelf());

    Clock::SetScale(0);
    cutIn->ActivateCutIn(JobBaseType::WIZARD, GenderType::MALE, 0);
    Wait(0.9);
    EXPECT_TRUE(cutIn->container->ActiveSelf());
    Wait(0.4);
    EXPECT_FALSE(cutIn->container->ActiveSelf());
}
