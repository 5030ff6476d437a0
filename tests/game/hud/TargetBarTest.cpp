#include "game/hud/BattleFieldUI.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "tests/game/monster/MonsterTest.h"

class TargetBarTest : public MonsterTest {
protected:
    static MonsterHealthUI& Bar() { return *BattleFieldUI::Instance()->monsterHealthUI; }
    static void SetLife(int key, int hp) {
        Monster(key).monsterHealth->SetMaxHP(5000);
        Monster(key).monsterHealth->SetHP(hp);
    }
};

TEST_F(TargetBarTest, ShowsThePlayersTargetUnlessABossIsThere) {
    Join({.level = 20, .map = meadow});
    ASSERT_TRUE(Reaches(slime, PATROL, 5));
    SetLife(slime, 1244);
    SetLife(slime + 1, 1234);
    Hit(slime, Own().CID + 1, 5);
    EXPECT_EQ(Bar().BarType(), eHPBarType::NONE);
    Hit(slime, Own().CID, 5);
    Wait(0.1);
    EXPECT_EQ(Read("Monster/Gauge"), "24.68%");
    Wait(4);
    Picture("target_bar");
    Wait(1.2);
    EXPECT_EQ(Bar().BarType(), eHPBarType::NONE);

    Monster(slime + 1).aiGradeType = eAiGradeType::BOSS;
    Hit(slime + 1, Own().CID, 0, eDamageCondition::Dodge);
    EXPECT_EQ(Bar().BarType(), eHPBarType::NONE) << "the bar of a boss that doesn't fight would stay";

    // This boss has the same HP as the monster that the other bar showed last.
    Bar().TurnOnHpBarMonster(eHPBarType::DUNGEON_BOSS, &Monster(slime + 1));
    Hit(slime, Own().CID, 5);
    Wait(0.1);
    EXPECT_EQ(Read("Boss/Gauge"), "24.68%");
    Picture("boss_bar");

    Bar().TurnOffHPBar(1);
    Bar().TurnOffHPBar(0);
    Bar().TurnOnHpBarMonster(eHPBarType::DUNGEON_BOSS, &Monster(slime + 1));
    Wait(1.5);
    // the bar was turned on again, which has cancelled the delayed turn-off
    EXPECT_EQ(Bar().BarType(), eHPBarType::DUNGEON_BOSS);

    SetLife(slime + 1, 0); // in the field, a dead boss stays on the map until it respawns
    Wait(0.1);
    EXPECT_EQ(Read("Boss/Gauge"), "0%");
    Hit(slime, Own().CID, 5);
    Wait(0.1);
    EXPECT_EQ(Bar().BarType(), eHPBarType::NORMAL_MONSTER) << "the bar of a dead boss is replaced";
    SetLife(slime + 1, 1234);
    Bar().TurnOnHpBarMonster(eHPBarType::DUNGEON_BOSS, &Monster(slime + 1));

    DestroyNow(Ref(&Monster(slime + 1).Object()));
    Wait(0.1);
    EXPECT_EQ(Read("Boss/Gauge"), "0%");
    Frame(10);
    Wait(0.1);
    EXPECT_EQ(Bar().BarType(), eHPBarType::NONE);
}
