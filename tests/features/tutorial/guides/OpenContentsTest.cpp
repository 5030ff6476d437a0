#include "engine/sprites/Kit2dSprite.h"
#include "game/hud/TutorialButton.h"
#include "game/menu/BFMenuUIData.h"
#include "game/tutorial/TutorialSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "tests/features/tutorial/TutorialPlayer.h"

namespace {

using Guide = eGuideTutorial;

class OpenContentsTest : public TutorialPlayer {
protected:
    /// Joins in a configuration without entries in the menu's window, where every feature has its own button.
    void JoinWithButtons(const Hero& hero) {
        CustomConfig::LoadDefault();
        CustomConfig::BFMenuUIData()->upperItems = CustomConfig::BFMenuUIData()->lowerItems = {};
        Join(hero);
    }
    static bool IsGrey(Guide key) {
        const auto button = TutorialManager::FindTutorialButton(key);
        return button && button->IconImage && button->IconImage->Color().r < 0.6f;
    }
    static bool IsMenuMarked() {
        const auto mark = Overlay() ? Overlay()->Object().Find("UI_FX_Alarm_Normal") : nullptr;
        return mark && mark->ActiveInScene();
    }
};

TEST_F(OpenContentsTest, FeaturesAndTheirButtonsUnlockWithTheLevel) {
    JoinWithButtons({.level = 9});
    for (const Guide open : {Guide::Friend, Guide::Achieve, Guide::PetBook, Guide::MonsterBook, Guide::DailyQuest}) {
        EXPECT_TRUE(Tutorial().GetOpenContents(open, false)) << static_cast<int>(open);
        EXPECT_FALSE(IsGrey(open)) << static_cast<int>(open);
    }
    for (const Guide closed : {Guide::Dungeon, Guide::PVP, Guide::Guild, Guide::Housing}) {
        EXPECT_FALSE(Tutorial().GetOpenContents(closed, false)) << static_cast<int>(closed);
        EXPECT_TRUE(IsGrey(closed)) << static_cast<int>(closed);
    }
    Tap("Menu");
    Wait(0.3);
    Picture("menu-closed-features", {"GuideAchieveAlarm"}); // this notice is below the open menu
    Tutorial().GetOpenContents(Guide::Guild, true);
    WaitFor("This opens at level 16.");
    Tap("OK");
    Tutorial().GetOpenContents(Guide::Housing, true);
    WaitFor("This opens at level 20.");
    Tap("OK");

    EXPECT_TRUE(Sees("Party"));
    Own().SetLevel(2);
    Tutorial().SetDisableBattleFieldMenu();
    EXPECT_FALSE(Sees("Party"));
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 5, Own().EXP(), 0);
    Wait(0.1);
    EXPECT_TRUE(Sees("Party")) << "the level for parties was skipped by this level-up";
}

TEST_F(OpenContentsTest, LevelUpAnnouncesNewFeatures) {
    picturesShowNotices = true;
    Join({.level = 7});
    *TutorialSetting::withoutGuides = false;
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 10, Own().EXP(), 0);
    Wait(5); // the level-up window waits until the map's name has disappeared
    WaitFor("Level up!");
    Wait(8); // until the level-up window closes
    WaitFor("Something new is open to you:");
    Wait(1.4); // until the message has slid in
    EXPECT_TRUE(Sees("The book of items, Dungeons")) << testing::PrintToString(Shown());
    Picture("new-content");
    Wait(4);
    EXPECT_TRUE(IsMenuMarked());
}

TEST_F(OpenContentsTest, ManyNewFeaturesAreAnnouncedInTurn) {
    picturesShowNotices = true;
    Join({.level = 2});
    *TutorialSetting::withoutGuides = false;
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 20, Own().EXP(), 0);
    int number = 0;
    for (const char* names : {"Party, Friends", "Achievements, The book of pets", "The book of monsters, The book of items",
                              "Dungeons, The arena", "Guilds, The market, and a house of your own"}) {
        for (int waits = 0; waits < 60 && !Sees(names); waits++) Wait(0.5);
        Wait(0.9); // until the message has slid in
        EXPECT_TRUE(Sees(names)) << testing::PrintToString(Shown());
        Picture(Format("new-contents-{0}", ++number));
    }
    Wait(4);
    EXPECT_TRUE(IsMenuMarked());
}

TEST_F(OpenContentsTest, MenuIsNotMarkedNearMonsters) {
    Join({.level = 9, .map = 102});
    *TutorialSetting::withoutGuides = false;
    Tutorial().ResetGuideTutorialExistEffect();
    Wait(0.5);
    EXPECT_FALSE(IsMenuMarked());
    TakePortal(5);
    UntilPlaying(101);
    Wait(1);
    EXPECT_TRUE(IsMenuMarked());
}

TEST_F(OpenContentsTest, MenuIsMarkedForNewFeatures) {
    Join({.level = 9});
    EXPECT_FALSE(IsMenuMarked());
    *TutorialSetting::withoutGuides = false;
    Tutorial().ResetGuideTutorialExistEffect();
    Wait(0.5);
    EXPECT_TRUE(IsMenuMarked());
    Picture("menu-marked");
    for (int each = 0; each < static_cast<int>(Guide::Count); each++) Tutorial().ForceGuideTutoSetting(each, true);
    Wait(0.1);
    EXPECT_FALSE(IsMenuMarked());
    Own().SetLevel(20);
    Tutorial().ForceGuideTutoSetting(static_cast<int>(Guide::Housing), false);
    Wait(0.1);
    EXPECT_FALSE(IsMenuMarked()) << "this guide starts only with a quest";
}

} // namespace
