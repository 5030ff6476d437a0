#include "game/character/player/health/PlayerHealth.h"
#include "game/gauges/CharacterStateUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/BFMenuUIData.h"
#include "game/menu/UpperBarUI.h"
#include "game/menu/UpperMenuListUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/badges/NewIcon.h"

using Button = UpperMenuListUI::ButtonType;

class UpperMenuTest : public FieldTest {
protected:
    void Join(const Hero& hero = {}) { // the upper menu replaces the menu window if that has no entries
        CustomConfig::LoadDefault();
        CustomConfig::BFMenuUIData()->upperItems = CustomConfig::BFMenuUIData()->lowerItems = {};
        FieldTest::Join(hero);
    }
    static UpperMenuListUI& Menu() { return *BattleFieldUI::Instance()->upperBar->menu; }
    void ExpectControlsFree() {
        for (const char* each : {"Jump", "Attack", "Pet1", "Pet2", "Pet3"}) EXPECT_EQ(WhyNot(each), "") << each;
    }
};

TEST_F(UpperMenuTest, OpensInRowsWithStripsBelow) {
    OrvaneDB::Instance().GameDB()->ExecQuery("UPDATE BasisData SET data = 0 WHERE id = 130"); // locks the arena
    BasisDataManager::Instance()->ReadData(OrvaneDB::Instance());
    Join({.level = 9, .x = 1200, .y = 784, .gold = 12480});
    AccountDataManager::Instance()->SetFreeDia(350);
    Wait(4.5);
    EXPECT_EQ(Read("FieldGoodsUI"), "12,480 350");
    Own().SetGold(1'000'000);
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    Wait(0.1);
    EXPECT_EQ(Read("Gold"), "1,000,000");
    Picture("hud_town");
    Wait(6); // this much gold is an achievement, whose notice covers the menu

    Tap("More");
    Picture("hud_shortcuts");
    Tap("Menu");
    EXPECT_FALSE(Sees("Pets"));
    EXPECT_FALSE(Sees("Arena")); // the missing entry leaves no gap in its row
    EXPECT_NEAR(PlaceOf("Ranking").x - PlaceOf("Beauty").x, 56.25f, 0.1f);
    Tap("Missions");
    EXPECT_NEAR(PlaceOf("GuideAchieve").x, PlaceOf("Mission").x, 0.1f);
    ExpectControlsFree();
    Picture("hud_menu", {"GuideAchieveAlarm"}); // hidden below the open menu
    Tap("Skills");
    Tap("Skills"); // a double tap
    EXPECT_TRUE(Sees("Skill tree") && !Sees("Daily"));
    Wait(0.3);
    Tap("Skills");
    EXPECT_FALSE(Sees("Skill tree"));

    Tap("Turn");
    Wait(1);
    Tap("Missions");
    ExpectControlsFree();
    Picture("hud_menu_portrait",
            {"goods", "screenModeSwitch", "returnMap", "MapNameUI", "MapUI", "SideToggleMenu", "GuideAchieveAlarm"});
}

TEST_F(UpperMenuTest, EveryButtonLeavesTheGameUsable) {
    Join();
    for (int i = 1; i <= static_cast<int>(Button::NightmareExchange); i++) {
        if (Button{i} == Button::House) continue; // would leave the field
        Menu().BtnEventProcess(Button{i});
        Wait(0.05);
        for (int answers = 0; answers < 2 && OrvaneUIManager::Instance()->IsActiveUIItem(); answers++) {
            Back(); // one message may open another
            Wait(0.05);
        }
        EXPECT_EQ(WhyNot("Jump"), "") << EnumName(Button{i});
    }
}

TEST_F(UpperMenuTest, MarketExplainsWhyItIsClosedUnlessTheHeroIsDying) {
    Join({.map = 102});
    Me().CharacterState().isDying = true;
    Menu().BtnEventProcess(Button::Exchange);
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
    Me().CharacterState().isDying = false;
    Tap("Menu");
    Tap("Market");
    WaitFor("opens at level 20");
    Tap("OK");
    Own().SetLevel(20);
    Tap("Market");
    WaitFor("only be used in a town");
    Tap("OK");

    GameSettingsManager::Instance()->IsTimeLimitField = true;
    Menu().CloseMenu();
    Menu().CheckMenuState();
    Menu().ToggleMenu();
    EXPECT_FALSE(Sees("Cash shop"));
    Tap("Leave");
    WaitFor("Leave this field?");
}

TEST_F(UpperMenuTest, StatePanelShowsTheOwnCharacter) {
    Join({.job = 3, .level = 5}); // level 5 is from 500 to 750 experience
    const auto hud = BattleFieldUI::Instance();
    const auto panel = BattleFieldUI::InstantiateObject<CharacterStateUI>("CharacterStateUI", hud->containerInst);
    panel->Init(panel->Object().Find("xpTMesh")->Get<CustomTextMesh>());
    panel->InformTarget(&Me());
    Me().playerHealth->SetMaxHP(2000);
    Me().playerHealth->SetHP(1500);
    Own().SetEXP(600);
    Wait(0.1);
    EXPECT_EQ(Read("hpGauge") + " " + Read("xpTMesh"), "1,500/2,000 EXP 40.00%");
    EXPECT_FALSE(panel->Object().Find("fpGauge")->ActiveSelf());
    Picture("state_panel");
    panel->BeforeDestroy();
    Own().SetEXP(700);
    Wait(0.1);
    EXPECT_EQ(Read("xpTMesh"), "EXP 40.00%");
}

TEST(NewIconTest, ParentIsNewWhileAnyChildIs) {
    NewIcon parent(E_SHORTCUT_ORDER_TYPE::NONE);
    parent.SetParent(true);
    parent.SetParent(true);
    parent.SetParent(false);
    EXPECT_TRUE(parent.m_bIsNew);
    parent.SetParent(false);
    EXPECT_FALSE(parent.m_bIsNew);
}
