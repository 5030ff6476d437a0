#include "game/character/combat/buffs/PlayerBuff.h"
#include "game/character/model/CharacterAssemblyData.h"
#include "game/character/model/animation/AnimationHit.h"
#include "game/character/model/components/CharacterShadow.h"
#include "game/character/player/health/PlayerHealth.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/skills/BuffData.h"
#include "tests/support/FieldTest.h"
#include "user/character/BuffTimeData.h"

using enum FaceType;

class FaceTest : public FieldTest {
protected:
    static FaceType Shown() {
        const CharacterAssemblyData& model = *Me().charAssemblyData;
        const auto& faces = model.facialExpressions;
        return static_cast<FaceType>(std::ranges::find(faces, model.headMaterial->MainTexture()) - faces.begin());
    }
    /// Waits until the eyes open again, and returns how long that took.
    double NextBlink() {
        double time = 0;
        for (FaceType before : {Normal, Death})
            while (Shown() == before && time < 10) {
                Step(0.04);
                time += 0.04;
            }
        return time;
    }
};

TEST_F(FaceTest, BlinksAndShowsExpressionsForEvents) {
    Join();
    NextBlink();
    EXPECT_NEAR(NextBlink(), 4.2, 1.1);

    PlayerHealth& health = *Me().playerHealth;
    Me().charAssemblyData->characterAnimationEvent->OnSocialSmile();
    Wait(0.5);
    EXPECT_EQ(Shown(), Smile);
    health.OnHit();
    Wait(0.2);
    EXPECT_EQ(Shown(), Damage);
    Wait(0.2);
    EXPECT_EQ(Shown(), Normal);

    BuffGameData stun{BuffData{}};
    stun.eBuffOptionType = OptionType::STUN;
    Me().playerBuff->OnApplyBuff({&stun, 1000});
    health.OnHit();
    Wait(0.5);
    EXPECT_EQ(Shown(), Debuff_1);
    Me().playerBuff->OnRemoveBuff({&stun, 1000});
    EXPECT_EQ(Shown(), Normal);

    health.OnHit();
    health.PlayDeath({});
    Wait(1); // meanwhile, the expression for the hit ends
    EXPECT_EQ(Shown(), Death);
    health.Rebirth(10);
    EXPECT_EQ(Shown(), Normal);
}

TEST_F(FaceTest, TheShadowStaysOnTheGround) {
    Join();
    const auto shadow = Me().uiRoot->GetInChildren<CharacterShadow>()->Object().Child(0);
    Press(PlaceOf("Jump"));
    Wait(0.2);
    Lift();
    EXPECT_FALSE(shadow->ActiveInScene());
    Wait(2);
    EXPECT_TRUE(shadow->ActiveInScene());
}
