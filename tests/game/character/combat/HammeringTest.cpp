// A one-minute fight in which "Attack" is tapped repeatedly, with skills and jumps in between.
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/health/PlayerHealth.h"
#include "tests/support/FieldTest.h"
#include "tests/support/Pad.h"

#include <random>

class HammeringTest : public FieldTest, public testing::WithParamInterface<int> {
protected:
    static constexpr int Thumb = 0, Slots = ACharacterAttack::SkillSlots;
    static constexpr double Frame = 1.0 / 30, Patience = 6; // seconds; skills may have to wait for each other

    static PlayerBaseAttack& Arms() { return *Me().playerAttack; }

    int Between(int least, int most) { return std::uniform_int_distribution(least, most)(dice); }
    std::mt19937 dice{11};
};
INSTANTIATE_TEST_SUITE_P(FighterAndWizard, HammeringTest, testing::Values(1, 3));

TEST_P(HammeringTest, EveryTapOnASkillOrJumpHasAnEffect) {
    UseScreen(1280, 720);
    Join({.job = static_cast<uint8_t>(GetParam()), .level = 45, .map = 102, .x = 880, .y = 784,
          .more = [](::User& user, OwnedCharacter& made) {
              for (uint8_t place = 0; const int kind : {9001, 9003, 9011}) {
                  OwnedPet& pet = Belongings::Of(user).GivePet(user.world, kind);
                  pet.cid = made.cid;
                  pet.position = ++place;
              }
          }});
    Wait(3);

    std::array<int, Slots> uses{};
    for (auto* event : {&Arms().OnPlayerAttackStart, &Arms().OnPlayerAttackContinue})
        event->Add(nullptr, [&](const auto& attack) {
            for (int slot = 0; slot < Slots; slot++) uses.at(slot) += attack == Arms().SkillAt(slot);
        });
    const char* const buttons[Slots] = {"Pet1", "Pet2", "Pet3", "Skill1", "Skill2", "Skill3"};
    std::array<Vector2, Slots> places;
    for (int slot = 0; slot < Slots; slot++)
        if (Arms().SkillAt(slot)) places.at(slot) = PlaceOf(buttons[slot]);

    struct Tapped {
        int slot, usesBefore;
        double at;
        std::string during;
    };
    std::vector<Tapped> waiting;
    std::vector<std::string> lost;
    int taps = 0, lostJumps = 0;
    double jumpAt = -2; // the time of a tapped jump that hasn't started yet
    const Vector2 attack = PlaceOf("Attack"), jump = PlaceOf("Jump");
    bool isDown = false;
    int untilThumb = 0, untilSkill = 0;
    for (double now = 0; now < 60; now += Frame) {
        Me().playerHealth->SetEnergy(1000);
        if (--untilThumb < 0) {
            (isDown = !isDown) ? Press(attack, Thumb) : Lift(Thumb);
            untilThumb = Between(1, 5);
        }
        if (--untilSkill < 0) {
            untilSkill = Between(0, 25); // 0: the next skill follows immediately
            const int slot = Between(0, Slots - 1);
            const bool isAwaited = std::ranges::count(waiting, slot, &Tapped::slot) > 0;
            if (Arms().SkillAt(slot) && !isAwaited) {
                Arms().SetCooltime(slot, -100);
                taps++;
                const auto& running = Arms().CurrentAttack();
                waiting.push_back({slot, uses.at(slot), now, running ? running->ToString() : "no attack"});
                Press(places.at(slot), 1);
                Lift(1);
            }
        }
        const bool jumps = Between(0, 90) == 0 && now > jumpAt + 2;
        if (jumps) {
            lostJumps += jumpAt > 0;
            jumpAt = now;
            Press(jump, 2);
        }
        Step(Frame);
        if (jumps) Lift(2);
        if (Me().CharacterState().movementState == MovementStates::Air) jumpAt = -2;
        std::erase_if(waiting, [&](const Tapped& tap) {
            if (uses.at(tap.slot) > tap.usesBefore) return true;
            if (now < tap.at + Patience) return false;
            lost.push_back(std::string(buttons[tap.slot]) + " during " + tap.during);
            return true;
        });
    }
    EXPECT_GT(taps, 20);
    EXPECT_THAT(lost, testing::IsEmpty()) << "of " << taps;
    EXPECT_EQ(lostJumps, 0);
}

TEST_P(HammeringTest, AttackTappedDuringASkillOrJumpFollows) {
    UseScreen(1280, 720);
    Join({.job = static_cast<uint8_t>(GetParam()), .level = 45, .map = 102, .x = 880, .y = 784});
    Wait(3);
    Me().playerHealth->SetEnergy(1000);
    int blows = 0;
    for (auto* event : {&Arms().OnPlayerAttackStart, &Arms().OnPlayerAttackContinue})
        event->Add(nullptr, [&](const auto& begun) { blows += !begun->attackGroup->IsSkill(); });
    const Vector2 attack = PlaceOf("Attack");
    Tap("Skill1");
    Wait(0.1);
    TapAt(attack);
    EXPECT_EQ(blows, 0);
    Wait(3);
    EXPECT_EQ(blows, 1);

    Hold("Jump", 0.1);
    for (int tap = 0; tap < 2; tap++) {
        Wait(0.2);
        ASSERT_EQ(Me().CharacterState().movementState, MovementStates::Air) << tap;
        TapAt(attack);
    }
    EXPECT_EQ(blows, 2);
    Wait(2);
    EXPECT_EQ(blows, 3);
}

TEST_P(HammeringTest, ShortJoystickMoveTurnsTheNextAttack) {
    UseScreen(1280, 720);
    Join({.job = static_cast<uint8_t>(GetParam()), .level = 45, .map = 102, .x = 880, .y = 784});
    Wait(3);
    const Vector2 attack = PlaceOf("Attack");
    for (const float side : {-1.f, 1.f, -1.f}) {
        TapAt(attack);
        Wait(0.1);
        ASSERT_TRUE(Me().CharacterState().isAttacking);
        PushPad(*this, {side * 40, 0}, 0.05);
        for (int tap = 0; tap < 5; tap++) {
            Press(attack, Thumb);
            Wait(0.07);
            Lift(Thumb);
            Wait(0.07);
        }
        EXPECT_EQ(Arms().AttackDirection(), static_cast<int>(side));
        Wait(2);
    }
}
