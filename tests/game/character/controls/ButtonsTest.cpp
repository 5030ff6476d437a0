#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/UIInputManager.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "tests/support/HudWorld.h"

class ButtonsTest : public HudWorld {
protected:
    static UIInputManager& Controls() { return *UIInputManager::Instance(); }
    static bool Shows(const ButtonControllerHandler& button, std::string_view node) {
        return button.RootObject()->Find(node)->ActiveInScene();
    }
};

TEST_F(ButtonsTest, CoolTimesShowSecondsAndThenTenths) {
    const std::pair<float, const char*> cases[] = {{3.5f, "4"},    {2.5f, "2"}, {1.04f, "1"},   {0.75f, "0.8"},
                                                   {0.25f, "0.2"}, {-1, ""},    {0.25f, "0.2"}, {0.04f, ""}};
    for (const auto& [left, text] : cases) {
        Controls().UpdateSkillButtonCooltime(1, left, false);
        Wait(0.05);
        EXPECT_EQ(Read("Pet2"), text) << left;
    }
}

TEST_F(ButtonsTest, SkillReplacesThePlusOnItsButton) {
    SkillButtonViewLayer& button = Controls().skillButton[3];
    int casts = 0;
    button.OnDown.Add(nullptr, [&] { casts++; });
    EXPECT_TRUE(CanTap("Skill1/plusButton"));
    button.SetSkill(SkillDataManager::Instance()->GetData_SkillData(11001));
    EXPECT_TRUE(Shows(button, "uiItem/iconSprite"));
    Tap("Skill1/uiItem");
    EXPECT_EQ(casts, 1);
    button.SetSkill(nullptr);
    EXPECT_TRUE(CanTap("Skill1/plusButton"));
    EXPECT_FALSE(CanTap("Skill1/uiItem"));
}

TEST_F(ButtonsTest, ButtonsKeepTheirStateInPortraitMode) {
    UIInputManager& controls = Controls();
    const Color grey{0.5f, 0.5f, 0.5f, 1};
    controls.jumpButton.SetColor(grey);
    controls.jumpButton.ShowHighlightEffect(true);
    controls.skillButton[0].SetActiveButton(false);
    controls.UpdateSkillButtonCooltime(1, 7, false);
    const auto before = controls.jumpButton.RootObject();

    TurnTo(ScreenWrapper::ScreenMode::Portrait);
    EXPECT_NE(controls.jumpButton.RootObject(), before);
    EXPECT_EQ(Node("Jump")->Get<Kit2dSprite>()->Color(), grey);
    EXPECT_TRUE(Shows(controls.jumpButton, "MaintainHighlightEffect"));
    EXPECT_FALSE(Node("Pet1"));
    EXPECT_EQ(Read("Pet2"), "7");
    EXPECT_TRUE(Shows(controls.skillButton[1], "uiItem/mask"));

    controls.jumpButton.SetColor({});
    TurnTo(ScreenWrapper::ScreenMode::Landscape);
    EXPECT_EQ(Node("Jump")->Get<Kit2dSprite>()->Color(), Color{});
}

TEST_F(ButtonsTest, HighlightStaysOnAfterItsFlashUntilTurnedOff) {
    auto& attack = Controls().attackButton;
    attack.ShowHighlightEffect(true);
    Wait(0.3);
    EXPECT_TRUE(Shows(attack, "StartHighlightEffect"));
    EXPECT_FALSE(Shows(attack, "MaintainHighlightEffect"));
    attack.TurnOffHighlighting();
    Wait(1);
    EXPECT_FALSE(Shows(attack, "StartHighlightEffect") || Shows(attack, "MaintainHighlightEffect"));
    attack.ShowHighlightEffect(true);
    Wait(0.7);
    EXPECT_TRUE(Shows(attack, "MaintainHighlightEffect"));
    EXPECT_FALSE(Shows(attack, "MaintainHighlightEffectJpn"));
}
