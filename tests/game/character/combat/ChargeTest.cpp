#include "game/character/combat/attacks/AChargeSkillProcess.h"
#include "game/character/player/UIInputManager.h"
#include "tests/game/character/combat/Sparring.h"

using testing::Contains, testing::ElementsAre, testing::FieldsAre, testing::IsEmpty, testing::Not, testing::SizeIs;

class ChargeTest : public Sparring {
protected:
    enum Job : uint8_t { Warrior = 1, Wizard = 3, Blader = 6, Artist = 10 };
    void Charge() {
        Button(true, 0.6);
        ASSERT_TRUE(Arms().AttackCharging());
        Arms().StartCharge(true);
    }
    static int Tier(size_t tier) { return Arms().chargeSkill->chargeInfo.skillBindReferenceList.at(tier)->skill_id; }
};

TEST_F(ChargeTest, TapAttacksOnReleaseAndHoldingReleasesTheChargedTier) {
    Enter(Warrior);
    Button(true, 0.3);
    EXPECT_THAT(SentSkills(), IsEmpty());
    Button(false, 0.7);
    EXPECT_THAT(SentSkills(), ElementsAre(172));

    for (const auto& [held, tier, progress] : {std::tuple{0.8, 0u, 0.8f}, {1.75, 1u, 0.5f}, {3.0, 2u, 0.f}}) {
        Charge();
        for (int i = 0; i < 10; i++) Step(held / 10);
        EXPECT_NEAR(Arms().chargeSkill->GetChargeTierProgress(), progress, 0.01);
        Button(false, 1);
        EXPECT_THAT(SentSkills(), ElementsAre(Tier(tier)));
    }
    EXPECT_EQ(hits->back()->GetByte("1"), 3);
    EXPECT_THAT(std::tuple(starts->size(), stops->size()), FieldsAre(3, 0));
}

TEST_F(ChargeTest, SkillTappedWhileChargingFollows) {
    Enter(Warrior);
    Equip(JOBSKILL, {&Skill(11001)});
    Charge();
    UIInputManager::Instance()->skillButton.at(3).OnDown();
    Wait(0.8);
    EXPECT_FALSE(Arms().IsJobSkillCoolTime(0));
    Button(false, 2);
    EXPECT_TRUE(Arms().IsJobSkillCoolTime(0));
}

TEST_F(ChargeTest, RefusedOrInterruptedChargeDoesntAttack) {
    Enter(Warrior);
    Button(true, 0.6);
    Button(false, 0.1);
    Arms().StartCharge(true);
    Settle();
    EXPECT_FALSE(Arms().AttackCharging());
    EXPECT_THAT(*stops, SizeIs(1)) << "otherwise others would see the charge forever";
    Button(true, 0.6);
    Arms().StartCharge(false);
    Button(false, 0.1);
    EXPECT_THAT(*stops, SizeIs(1));

    Charge();
    Me().playerHealth->OnDeath();
    Button(false, 0.1);
    EXPECT_THAT(*stops, SizeIs(2));
    EXPECT_THAT(SentSkills(), IsEmpty());

    Charge();
    Me().playerMovement->SetInput({}, {}, true);
    Wait(0.2);
    EXPECT_THAT(*stops, SizeIs(3));
    EXPECT_THAT(SentSkills(), Not(Contains(Tier(0))));
}

TEST_F(ChargeTest, ChannelledSkillReleasesAtItsEndAndKeepsItsCooldown) {
    Enter(Wizard);
    Charge();
    Wait(0.5);
    Button(false, 0.1);
    Arms().StopCharge(true);
    Settle();
    EXPECT_THAT(std::tuple(stops->size(), casts->size()), FieldsAre(1, 0));
    Me().SetJobChargeSkill();
    EXPECT_FALSE(Arms().CanCharge());

    Wait(3.5);
    Charge();
    Wait(1.7);
    EXPECT_THAT(*stops, SizeIs(2));
    Arms().StopCharge(true);
    Arms().StopCharge(true);
    Settle();
    ASSERT_THAT(*casts, SizeIs(1));
    EXPECT_EQ(casts->at(0)->GetInt("1"), Tier(0));
}

TEST_F(ChargeTest, TuneHitsEveryTwoSeconds) {
    Enter(Artist);
    Charge();
    Wait(6.8);
    EXPECT_THAT(SentSkills(), ElementsAre(0, 0, 0));
    const GSObject& tick = *hits->back();
    EXPECT_THAT(std::tuple(tick.GetByte("1"), tick.GetByte("6"), tick.ContainsKey("7")), FieldsAre(3, 3, false));
    Wait(0.3);
    EXPECT_FALSE(Arms().AttackCharging());
    EXPECT_THAT(*stops, IsEmpty());
}

TEST_F(ChargeTest, BladerStartsChargingAfterAnAttack) {
    Enter(Blader);
    Button(true, 0.7);
    EXPECT_THAT(SentSkills(), ElementsAre(182));
    EXPECT_THAT(*starts, SizeIs(1));
}

TEST_F(ChargeTest, OtherPlayersChargesSendNothing) {
    Enter();
    FieldBot isa(server, {.name = "Isa", .job = Wizard, .x = 950, .y = 784});
    FieldBot bard(server, {.name = "Bard", .job = Artist, .x = 900, .y = 784});
    Wait(1);
    Stand(1, 1);
    PlayerBaseAttack &hers = *Seen(isa.cid)->playerAttack, &his = *Seen(bard.cid)->playerAttack;
    hers.StartCharge(true);
    his.StartCharge(true);
    Wait(2.2);
    EXPECT_TRUE(hers.AttackCharging() && his.AttackCharging());
    hers.StopCharge(true);
    Wait(5);
    EXPECT_FALSE(hers.AttackCharging() || his.AttackCharging());
    EXPECT_EQ(hits->size() + casts->size() + starts->size() + stops->size(), 0u);
}
