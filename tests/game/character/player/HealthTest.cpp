#include "engine/Rects.h"
#include "engine/draw/Material.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/model/CharacterAssemblyData.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/player/PlayerFever.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "ground/data/tables/constants/Colors.h"
#include "ground/data/tables/constants/CommonAnimation.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/skills/BuffGameData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/game/character/combat/Sparring.h"

using testing::ElementsAre;

namespace {

constexpr uint8_t Knight = 2, Wizard = 3;

class HealthTest : public Sparring {
protected:
    static PlayerHealth& Health() { return *Me().playerHealth; }
    static PlayerFever& Fever() { return *Me().playerFever; }
    static CharacterStats& Stats() { return Me().playerStats->RealStat(); }
    static bool IsDead() { return Me().characterState->isDying; }
    static bool IsOffered() { return OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_REBIRTH); }
    static bool LooksDead() {
        using namespace Constants::CommonAnimation;
        const auto plays = [](const char* clip) { return Me().playerAnimation->IsPlayingAnimation(clip); };
        return plays(dieUpString) || plays(dieDownString) || plays(dieEndString);
    }
    static void Hurt(int damage, bool VictimPacketData::*flag = nullptr) {
        VictimPacketData victim;
        victim.id = Own().CID, victim.faction = Faction::Player, victim.damageAmount = damage;
        if (flag) victim.*flag = true;
        Health().Hit({.id = 4242, .faction = Faction::Monster}, victim);
    }
};

TEST_F(HealthTest, OnlyTheServerDecidesDeathAndALostDuelLeavesOneHp) {
    Enter();
    int lostDuels = 0;
    Health().OnPvPDeath.Add(nullptr, [&] { lostDuels++; });
    const struct {
        int damage;
        bool VictimPacketData::*flag;
        int hp;
        bool dies;
    } hits[] = {
        {30, nullptr, 70, false},
        {500, nullptr, 0, false},
        {500, &VictimPacketData::isPvPDead, 1, false},
        {1, &VictimPacketData::isDead, 0, true},
        {0, &VictimPacketData::isAlreadyDead, 0, true},
    };
    for (const auto& hit : hits) {
        Health().ResetStatus(100, 0, 0);
        Hurt(hit.damage, hit.flag);
        EXPECT_EQ(std::pair(Health().HP(), IsDead()), std::pair(hit.hp, hit.dies)) << &hit - hits;
    }
    Hurt(5, &VictimPacketData::isPvPDead);
    EXPECT_EQ(std::pair(Health().HP(), lostDuels), std::pair(0, 1)) << "hits on a dead character have no effect";
}

TEST_F(HealthTest, RevivalDuringTheDeathAnimationLeavesTheHeroStanding) {
    Enter();
    double fall = 0;
    for (Health().StartPlayDeath(); !IsOffered() && fall < 10; fall += 0.1) Wait(0.1);
    ASSERT_TRUE(IsOffered() && LooksDead());
    Health().ResetStatus(-1, 0, 0);
    Wait(0.5);
    EXPECT_EQ(std::tuple(IsDead(), IsOffered(), Health().HpPercent()), std::tuple(false, false, 1.f));

    for (const bool inTheAir : {false, true})
        for (const double part : {0.1, 0.5, 0.85}) {
            Me().playerMovement->JumpKeyInput(inTheAir);
            Wait(0.1);
            Health().StartPlayDeath();
            Wait(fall * part);
            ASSERT_TRUE(LooksDead() && !IsOffered());
            Health().Rebirth(50);
            Wait(fall + 1);
            EXPECT_FALSE(IsDead() || LooksDead() || IsOffered()) << inTheAir << " " << part;
        }
}

TEST_F(HealthTest, RevivalIsOfferedEvenIfTheHeroNeverLands) {
    Enter();
    CharacterManager::Instance()->SetActiveMyCharacter(false);
    Health().StartPlayDeath();
    Wait(5);
    EXPECT_FALSE(IsOffered());
    Wait(3);
    EXPECT_TRUE(IsOffered());
}

TEST_F(HealthTest, FeverGaugeRisesSmoothlyAndDrainsInTheJobsTime) {
    Enter();
    Fever().SetFeverGauge(45);
    Wait(1);
    EXPECT_NEAR(Fever().DisPlayFvGauge(), 20, 1);
    // the gauge rises in steps of six points, but must not skip this value
    for (int frame = 0; frame < 6; frame++) Frame(0.3);
    EXPECT_EQ(Fever().DisPlayFvGauge(), 45);
    Fever().SetFeverGauge(900);
    EXPECT_EQ(Health().fv, 500);

    Fever().TurnOnFeverMode(true);
    Wait(0.5);
    Picture("fever");
    Fever().TurnOnFeverMode(true);
    Wait(3);
    Fever().SetFeverGauge(7);
    EXPECT_NEAR(Health().fv, 400, 2);
    EXPECT_EQ(Fever().DisPlayFvGauge(), Health().fv);
    Wait(12.1);
    EXPECT_EQ(std::tuple(Fever().IsFeverMode(), Health().fv, Fever().DisPlayFvGauge()), std::tuple(false, 0, 0));
}

TEST_F(HealthTest, ResetEndsFeverAndKeepsTheServersValue) {
    Enter();
    Fever().TurnOnFeverMode(true);
    Wait(1);
    Health().ResetStatus(-1, 0, 30);
    Wait(0.5);
    EXPECT_EQ(std::pair(Fever().IsFeverMode(), Health().fv), std::pair(false, 30));
    EXPECT_NEAR(Fever().DisPlayFvGauge(), 10, 1);
}

TEST_F(HealthTest, FuryComesFromAttacksAndEveryTwoSecondsFromDamage) {
    Enter(Knight);
    Health().SetMaxFP(120);
    Health().SetEnergy(0);
    Wait(2.1);
    Hurt(0);
    EXPECT_EQ(Health().FP(), 0);
    Hurt(1);
    Wait(1.5);
    Hurt(1);
    EXPECT_EQ(Health().FP(), 8);
    Wait(0.6);
    Hurt(1);
    Health().GetFuryPointByAttack(3);
    EXPECT_EQ(Health().FP(), 8 + 8 + 12);
    Health().SetMaxFP(1500);
    Health().GetFuryPointByAttack(2);
    EXPECT_EQ(std::pair(Health().FP(), Health().MaxFP()), std::pair(28 + 2 * 14, 999));
}

TEST_F(HealthTest, ManaRegeneratesAndCostsAreRoundedDown) {
    Enter(Wizard);
    Health().SetMaxMP(400);
    Health().SetEnergy(0);
    Wait(2.5);
    EXPECT_EQ(Health().MP(), 22);
    Wait(0.6);
    EXPECT_EQ(Health().MP(), 33) << "incomplete ticks must not be lost";

    for (const auto [price, reduction, cost] : {std::tuple(10, 0.f, 10), {10, 0.15f, 8}, {100, 0.1f, 90}}) {
        Stats().ManaCostReduction = reduction;
        Health().SetEnergy(200);
        Health().UseEnergy(price);
        EXPECT_EQ(200 - Health().MP(), cost);
    }
    ExpectError("Not enough mana!");
    Health().UseEnergy(900);
    EXPECT_EQ(Health().MP(), 0);
}

TEST_F(HealthTest, LatestStatusTintsTheBodyAndSpeedBuffsAddUp) {
    Enter();
    const auto tint = [] { return Health().matList.at(0)->GetColor("_Color"); };
    using enum E_HEALTH_STATUS;
    Health().AddStatus(Stun);
    Health().AddStatus(Sleep);
    EXPECT_EQ(tint(), Constants::PlayerSleepColor);
    EXPECT_NE(Me().charAssemblyData->weaponMaterials.at(0)->GetColor("_Color"), Constants::PlayerSleepColor);
    Health().RemoveStatus(Freeze);
    Health().RemoveStatus(Sleep);
    EXPECT_EQ(tint(), Constants::playerStunColor);
    Health().RemoveStatus(Stun);
    EXPECT_EQ(tint(), Constants::playerDefaultColor);

    BuffGameData wind{}, boots{}, strength{};
    wind.eBuffOptionType = boots.eBuffOptionType = OptionType::MOVE_SPD_UP;
    wind.value1 = 150;
    boots.value1 = 100;
    strength.value1 = 500;
    for (const BuffGameData* buff : {&wind, &boots, &strength}) Health().AddMovementBuff(buff);
    EXPECT_FLOAT_EQ(Health().ExtraMovementSpeed(), 0.25f);
    Health().RemoveMovementBuff(&wind);
    EXPECT_FLOAT_EQ(Health().ExtraMovementSpeed(), 0.1f);
    Health().Reset();
}

TEST_F(HealthTest, TheHitBoxKeepsItsWidthWhenTheModelTurns) {
    Enter();
    for (const auto direction : {HORIZONTALINPUT::NONE, HORIZONTALINPUT::RIGHT, HORIZONTALINPUT::LEFT}) {
        Me().playerMovement->HoriKeyInput(direction);
        Wait(0.6);
        const Vector2 size = SizeOf(Health().HitAreaWorldCoord());
        EXPECT_NEAR(size.x, 0.6f, 0.12f);
        EXPECT_NEAR(size.y, 1, 0.01f);
    }
}

TEST_F(HealthTest, EqualTargetsAreHitInOrderOfAppearance) {
    Enter();
    const auto first = Stand(7, 0.8f);
    Stand(3, 0.8f);
    Stand(5, 0.8f);
    Stand(5, 0.5f, 1); // not hit first, although it is the nearest and weakest
    Arms().RequestUseNormalAttack();
    Wait(2);
    first->SetEnabled(false);
    first->SetEnabled(true);
    Arms().RequestUseNormalAttack();
    Wait(2);
    EXPECT_THAT(SentMonsters(), ElementsAre(Ids{7, 3}, Ids{3, 5}));
}

} // namespace
