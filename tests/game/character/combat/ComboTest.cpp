#include "engine/sprites/Kit2dSprite.h"
#include "game/character/combat/ComboCounter.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Sight.h"

class ComboTest : public FieldTest {
protected:
    static ComboCounter& Combo() { return *ComboCounter::Instance(); }
    static Ref<SceneObject> Part(std::string_view name) {
        for (SceneObject* each : Combo().Object().Tree(false))
            if (each->name == name) return each;
        return nullptr;
    }
};

TEST_F(ComboTest, ShowsFromTheThirdHitUntilAPauseOrMapChange) {
    Join({.x = 950, .y = 784});
    Combo().AddCombo(1);
    Wait(2.9);
    Combo().AddCombo(1);
    Wait(0.5);
    EXPECT_FALSE(Part("ComboCountText"));
    Combo().AddCombo(1);
    Wait(0.5);
    EXPECT_EQ(Read("ComboCountText"), "3");
    EXPECT_FALSE(Part("ComboExpression"));

    Combo().AddCombo(12);
    Wait(0.8);
    EXPECT_TRUE(Part("ComboExpression"));
    Picture("combo", {"NotificationBox"});
    Wait(1.3); // the picture already took 0.4 s
    EXPECT_NEAR(Part("ComboImage")->Get<Kit2dSprite>()->Color().a, 0.5, 0.1);
    Wait(0.6);
    EXPECT_FALSE(Part("ComboCountText"));

    Combo().AddCombo(99);
    Wait(0.1);
    EXPECT_EQ(Combo().currentComboCount, 99);
    TakePortal(1);
    EXPECT_EQ(Combo().currentComboCount, 0);
}

TEST_F(ComboTest, InPortraitModeItIsBelowTheTargetBar) {
    Join({.level = 10, .map = 102});
    UseScreen(720, 1280);
    Tap("Turn");
    NotificationUI::OfField()->AddNotification({NotificationType::PET, 9001, 5, "", "", {}});
    WaitFor("Pip"); // appears once the map's name has disappeared
    const auto monster = MonsterSpawnManager::Instance()->GetMonsterAIList().front();
    BattleFieldUI::Instance()->monsterHealthUI->TurnOnHpBarMonster(eHPBarType::NORMAL_MONSTER, monster);
    Combo().AddCombo(12);
    Wait(0.5);
    picturesShowNotices = true;
    Picture("combo-upright");
    const auto placeOf = [](std::string_view words) {
        for (const Sight::Text& each : Sight::SeenTexts())
            if (each.shown == words) return each.rect;
        return Rect{};
    };
    EXPECT_LT(placeOf("12").Top(), placeOf(monster->monsterDatas.monsterName()).y);
}
