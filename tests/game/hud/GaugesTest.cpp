#include "game/character/player/PlayerFever.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/data/tables/constants/Limits.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"
#include "tests/support/FieldTest.h"
#include "user/character/UserCharacterData.h"

class GaugesTest : public FieldTest {
protected:
    static float Filled(HudWidget widget) {
        return BattleFieldUI::Instance()->ObjectOf(widget)->GetInChildren<MyUIProgressBar>()->Value();
    }
};

TEST_F(GaugesTest, FollowTheOwnCharacter) {
    UseScreen(2340, 1080);
    Join({.job = 3, .level = 5, .x = 1200, .y = 784});
    PlayerHealth& health = *Me().playerHealth;
    health.SetMaxHP(200);
    health.SetHP(150);
    health.SetMaxMP(80);
    health.SetMP(50);
    health.maxFv = 1000;
    Me().playerFever->SetDisPlayFvGauge(400);
    Own().SetEXP(650);
    Wait(0.1);
    EXPECT_EQ(Read("hpBar"), "150 / 200");
    EXPECT_FLOAT_EQ(Filled(HudWidget::PlayerStatus), 0.75f);
    EXPECT_EQ(Read("mpBarLabel") + " " + Read("energyBar"), "MP 50/80");
    EXPECT_FLOAT_EQ(Filled(HudWidget::FeverBar), 0.4f);
    Picture("hud_wide");

    health.SetMP(80);
    Wait(0.1); // MP is full now, so its number no longer changes
    const auto rebuilt = CustomTextMesh::RebuildCount();
    Wait(1);
    EXPECT_EQ(CustomTextMesh::RebuildCount(), rebuilt);

    Tap("Turn");
    Wait(1);
    Picture("hud_portrait");
}

TEST_F(GaugesTest, ExperienceIsShownWithinTheLevel) {
    Join({.level = 5}); // needs 500 to 750 experience
    for (const auto& [exp, text] : {std::pair{600, "40.00%"}, {500, "0.00%"}, {900, "100.00%"}, {100, "0.00%"}}) {
        Own().SetEXP(exp);
        Wait(0.05);
        EXPECT_EQ(Read("expBarValueText"), text);
    }
    Own().SetLevel(static_cast<int16_t>(Constants::MaxLevel()));
    Own().SetEXP(1);
    Wait(0.05);
    EXPECT_FALSE(Sees("%"));
}
