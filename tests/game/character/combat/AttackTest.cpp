#include "game/character/combat/hits/AttackDamageManager.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/stats/ACharacterStats.h"
#include "game/skills/SkillTreeManager.h"
#include "tests/game/character/combat/Sparring.h"

using testing::AllOf, testing::ElementsAre, testing::FieldsAre, testing::FloatEq, testing::Ge, testing::IsEmpty,
    testing::Le, testing::Lt;

// Each attack of the sword combo lasts 0.5 s and hits at 0.2 s. The next attack can follow from 0.35 s, a skill
// immediately.
class AttackTest : public Sparring {
protected:
    AttackTest() {
        Enter();
        Arms().SetChargeSkill(nullptr);
    }
    static int Energy() { return Me().playerHealth->GetCurrentEnergy(); }
};

TEST_F(AttackTest, HeldButtonRepeatsTheComboAndAPauseRestartsIt) {
    Button(true, 1.3);
    Button(false, 1);
    EXPECT_THAT(SentSkills(), ElementsAre(112, 113, 114, 112));
    EXPECT_EQ(hits->at(2)->GetByte("6"), 3);
    EXPECT_FALSE(Me().CharacterState().isAttacking);

    Button(true, 0.2);
    Button(false, 0.6); // released too early to trigger the next attack
    EXPECT_THAT(SentSkills(), ElementsAre(112));
}

TEST_F(AttackTest, ReleasingTheButtonStopsAttacksEvenWhileInputIsBlocked) {
    Unanswered({Protocol::REQUEST_PET_BOOK_LIST});
    Press(PlaceOf("Attack"));
    Wait(0.6);
    Protocol::REQUEST_PET_BOOK_LIST->Send();
    Lift();
    Wait(0.5);
    EXPECT_FALSE(SentSkills().empty());
    Wait(1);
    EXPECT_TRUE(Masked());
    EXPECT_THAT(SentSkills(), IsEmpty());
}

TEST_F(AttackTest, OnlyOneAttackPerJumpAndOnlyAirSkills) {
    SkillData& sky = Skill(11011);
    sky.usage_type = 1;
    Equip(JOBSKILL, {&Skill(11001), &sky});
    const auto jump = [&] {
        Me().playerMovement->SetInput({}, {}, true);
        Wait(0.1);
    };
    const auto land = [&] {
        Me().playerMovement->SetInput({}, {}, false);
        Button(false, 2);
    };
    for (int round = 0; round < 2; round++) {
        jump();
        Button(true, 0.7);
        ASSERT_EQ(Me().CharacterState().movementState, MovementStates::Air);
        land();
        EXPECT_THAT(SentSkills(), ElementsAre(111));
    }
    jump();
    EXPECT_FALSE(Arms().ClickJobSkill(0));
    EXPECT_TRUE(Arms().ClickJobSkill(1));
}

TEST_F(AttackTest, SkillInterruptsAnAttackButWaitsForAnotherSkill) {
    Equip(JOBSKILL, {&Skill(11002), &Skill(11001)});
    Button(true, 0.1);
    Arms().attackInput = false;
    EXPECT_TRUE(Arms().ClickSkill(3));
    EXPECT_EQ(Running(), 11002);
    Step(0.1);
    EXPECT_FALSE(Arms().ClickSkill(4));
    Step(0.25);
    EXPECT_TRUE(Arms().ClickSkill(4));
    EXPECT_EQ(Running(), 11002);
    const int before = Energy();
    Step(0.8);
    EXPECT_EQ(Running(), 11001);
    EXPECT_EQ(Energy(), before - 8);

    Clock::SetScale(0);
    Step(3.9);
    EXPECT_FALSE(Arms().CanUseSkill(4));
    Step(0.2);
    EXPECT_EQ(Running(), 11001) << "the attack is paused with the game";
    EXPECT_TRUE(Arms().CanUseSkill(4)) << "the cooldown isn't paused";
    Clock::SetScale(1);
}

TEST_F(AttackTest, QueuedSkillComesBeforeTheNextAttack) {
    Equip(JOBSKILL, {&Skill(11001)});
    Button(true, 0.1);
    Arms().ReserveAttack(3);
    Wait(0.45);
    EXPECT_EQ(Running(), 11001);
}

TEST_F(AttackTest, TwoSkillsTappedTogetherDontInterruptEachOther) {
    Equip(JOBSKILL, {&Skill(11001), &Skill(11003)});
    Stand(1, 1);
    Button(true, 0.1);
    Arms().attackInput = false;
    SentSkills();
    const int before = Energy();
    for (const int slot : {3, 4}) UIInputManager::Instance()->skillButton.at(slot).OnDown();
    Wait(0.25);
    EXPECT_EQ(Running(), 11001) << "the first skill's hit is visible";
    Wait(0.15);
    EXPECT_EQ(Running(), 11003);
    EXPECT_THAT(SentSkills(), ElementsAre(0, 1));
    EXPECT_EQ(Energy(), before - Skill(11001).consume_mana - Skill(11003).consume_mana);
    EXPECT_TRUE(Arms().IsJobSkillCoolTime(0) && Arms().IsJobSkillCoolTime(1));
}

TEST_F(AttackTest, JumpWaitsForAPreviouslyTappedSkill) {
    Equip(JOBSKILL, {&Skill(11002), &Skill(11003)});
    int jumps = 0;
    Me().playerMovement->OnEnterAirborne.Add(nullptr, [&] { jumps++; });
    UIInputManager& controls = *UIInputManager::Instance();
    controls.skillButton.at(3).OnDown();
    Wait(0.35);
    controls.skillButton.at(4).OnDown();
    controls.jumpButton.OnDown();
    controls.jumpButton.OnUp();
    Wait(2);
    EXPECT_EQ(jumps, 1);
}

TEST_F(AttackTest, ReasonsWhyASkillCantBeUsed) {
    SkillData &forBows = Skill(11001), &forGold = Skill(11006), &passive = Skill(16001);
    forBows.weapon_limit = 8;
    forGold.consume_elly = 500;
    forGold.consume_mana = 999;
    passive.skill_type = 1;
    Equip(JOBSKILL, {&Skill(11001), &forBows, &forGold});
    Equip(PETSKILL, {&passive});
    const auto usable = [] {
        Ids slots;
        for (int slot = -1; slot <= 6; slot++)
            if (slot != 0 && Arms().CanUseSkill(slot)) slots.push_back(slot);
        return slots;
    };
    Own().SetGold(499);
    EXPECT_THAT(usable(), ElementsAre(3));
    Own().SetGold(500);
    Me().playerHealth->SetEnergy(7);
    EXPECT_THAT(usable(), ElementsAre(5));
    EXPECT_TRUE(Arms().CanPressJobSkill(0));
    EXPECT_FALSE(Arms().ClickPetSkill(0));
    Me().CharacterState().skillCounter = 1;
    EXPECT_THAT(usable(), IsEmpty());
    EXPECT_THAT(std::tuple(Arms().GetSkillAttackAreaWidth(3), Arms().GetSkillAttackAreaWidth(5),
                           Arms().GetSkillAttackAreaWidth(1), Arms().GetAutoPriority()),
                FieldsAre(FloatEq(1.8f), 999, FloatEq(0.01f), 4));
}

TEST_F(AttackTest, CooldownsComeFromTheServerAndStayWithTheirSlot) {
    Equip(PETSKILL, {&Skill(16001)});
    Equip(JOBSKILL, {&Skill(11001), &Skill(11002)});
    SkillTreeManager::Instance()->CooltimeList = {5000, 900, 900, 12000, -3000, 900, 900};
    Arms().InitCoolTime();
    EXPECT_THAT(SkillTreeManager::Instance()->CooltimeList, IsEmpty());
    Equip(JOBSKILL, {&Skill(11003), &Skill(11001), &Skill(11002)});
    Step(2);
    const auto near = [](int time) { return AllOf(Ge(time - 2), Le(time + 2)); };
    EXPECT_THAT(Arms().GetSkillCoolTimes(), ElementsAre(near(3000), 0, 0, near(10000), near(-5000), Lt(0)));
}

TEST_F(AttackTest, RefusalCancelsTheSkill) {
    Equip(JOBSKILL, {&Skill(11002), &Skill(11002)});
    Stand(1, 1);
    Arms().ClickJobSkill(0);
    Arms().ServerCancelSkill(-1, -1);
    EXPECT_THAT(std::tuple(Running(), Energy(), Arms().IsJobSkillCoolTime(0)), FieldsAre(0, 100, true));
    Wait(1.3);
    EXPECT_THAT(SentSkills(), IsEmpty());

    Arms().ClickJobSkill(1);
    Arms().ServerCancelSkill(500, 31);
    EXPECT_EQ(Energy(), 31);
    EXPECT_NEAR(Arms().GetSkillCoolTimes()[4], 500, 2);
}

TEST_F(AttackTest, StunStopsTheAttackAndDeathAlsoItsHits) {
    Equip(JOBSKILL, {&Skill(11002), &Skill(11002)});
    Stand(1, 1);
    Arms().ClickJobSkill(0);
    Wait(0.1);
    Me().CharacterState().attackCounter = 1;
    Button(true, 0.1);
    EXPECT_EQ(Running(), 0);
    Wait(1.2);
    EXPECT_THAT(SentSkills(), ElementsAre(0, 0, 0, 0));

    Me().CharacterState().attackCounter = 0;
    Arms().attackInput = false;
    Arms().ClickJobSkill(1);
    Wait(0.4);
    Me().playerHealth->OnDeath();
    Wait(1);
    EXPECT_THAT(SentSkills(), ElementsAre(1));
}

TEST_F(AttackTest, ResultIsShownWhenTheHitLandsEvenIfASkillInterrupts) {
    Equip(JOBSKILL, {&Skill(11001)});
    for (const bool cutsIn : {false, true}) {
        int shown = 0;
        Arms().RequestUseNormalAttack();
        Arms().attackDamageManager->OnReceiveDamage(112, 1, [&](const auto&) { shown++; }, {});
        Step(0.05);
        if (cutsIn) EXPECT_TRUE(Arms().ClickSkill(3));
        Step(0.14);
        EXPECT_EQ(shown, 0);
        Step(0.02);
        EXPECT_EQ(shown, 1);
        Wait(1);
    }
}

TEST_F(AttackTest, OtherPlayersSkillIsShownOnceAndSendsNothing) {
    FieldBot isa(server, {.name = "Isa", .x = 900, .y = 784});
    Wait(0.5);
    Stand(1, -2);
    PlayerBaseAttack& hers = *Seen(isa.cid)->playerAttack;
    int begun = 0;
    for (auto* event : {&hers.OnPlayerAttackStart, &hers.OnPlayerAttackContinue})
        event->Add(nullptr, [&](const auto&) { begun++; });
    for (int skill : {11002, 11002, 424242}) {
        hers.Attack(skill, -1, JOBSKILL, -1);
        Wait(0.3);
    }
    EXPECT_THAT(std::tuple(begun, hers.AttackDirection(), hers.CharacterState->isAttacking), FieldsAre(1, -1, true));
    Wait(0.4);
    EXPECT_FALSE(hers.CharacterState->isAttacking);
    EXPECT_THAT(SentSkills(), IsEmpty());
    EXPECT_THAT(*casts, IsEmpty());
}
