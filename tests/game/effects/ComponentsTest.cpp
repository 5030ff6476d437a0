#include "engine/Animator.h"
#include "engine/Clock.h"
#include "engine/models/Animation.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/effects/components/DelayedAnimator.h"
#include "game/effects/components/OrvaneUIEffect.h"
#include "game/monster/drops/DropMotions.h"
#include "game/world/stage/SelfAnimations.h"
#include "tests/game/effects/EffectWorld.h"

using ComponentsTest = EffectWorld;

TEST_F(ComponentsTest, DelayedAnimatorWaitsOrCatchesUp) {
    const struct {
        float speed, delay, seconds, x;
    } cases[] = {{2, 0, 0.45, 0}, {2, 0, 1, 1}, {1, 0.3, 1, 0.3}, {1, 1.5, 0.2, 0.7}, {1, 9, 0.2, 2}};
    for (const auto& [speed, delay, seconds, x] : cases) {
        const auto object =
            Make(R"({"Animator": {"length": 2, "positions": [[0, 0], [2, 0]]}, "DelayedAnimator": {"delayTime": 1}})");
        object->Get<DelayedAnimator>()->Play(speed, delay);
        Pass(seconds);
        EXPECT_NEAR(object->LocalPosition().x, x, 0.05) << speed << " " << delay;
    }
}

TEST_F(ComponentsTest, WindowEffectMovesPulsesFadesAndEnds) {
    const auto effect = Make(R"({"Kit2dSprite": {"sprite": "glow"}, "OrvaneUIEffect": {
        "isLifeTime": true, "lifeTime": 3, "fadeIn": true, "fadeInActiveTime": 1, "fadeOut": true,
        "fadeOutActiveTime": 0.5, "curAnim": true, "curAnimDestPos": [4, 0], "scaleAnim": true, "isScaleAnimLoop": true
    }})")->Get<OrvaneUIEffect>();
    effect->curAnimX = effect->scaleAnimX = AnimationCurve::Linear();
    std::string calls;
    effect->OnCurAnimAction = [&] { calls += "path "; };
    effect->OnLiftTimeAction = [&] { calls += effect ? "end" : "too late"; };
    effect->Play();
    for (const auto& [seconds, x, scale, alpha] :
         {std::tuple{0.5, 2, 1.5, 0.5}, {1.25, 4, 1.25, 1}, {1, 4, 1.75, 0.5}}) {
        Pass(seconds);
        EXPECT_NEAR(effect->Object().LocalPosition().x, x, 0.15);
        EXPECT_NEAR(effect->Object().LocalScale().x, scale, 0.06);
        EXPECT_NEAR(effect->Object().Get<Kit2dSprite>()->Color().a, alpha, 0.06);
    }
    Pass(0.3);
    EXPECT_FALSE(effect);
    EXPECT_EQ(calls, "path end");
}

TEST_F(ComponentsTest, RestartedShakeEndsAtTheOriginalPosition) {
    const auto object = Make(R"({"position": [1, 2, 3],
        "VibratingEffect": {"radius": 5, "effectTime": 1, "weightCurve": {"keys": [{"value": 1}]}}})");
    int finished = 0;
    const auto shake = object->Get<VibratingEffect>();
    shake->onFinished = [&] { finished++; };
    Clock::SetScale(0);
    shake->StartEffect();
    Pass(0.5);
    EXPECT_NE(object->LocalPosition().x, 1);
    shake->StartEffect();
    Pass(1.1);
    EXPECT_EQ(object->LocalPosition(), (Vector3{1, 2, 3}));
    EXPECT_EQ(finished, 1);
}

TEST_F(ComponentsTest, TemplatesAnimateThemselves) {
    const auto object = Make(R"({"Kit2dSprite": {"sprite": "glow", "shader": "Scrolling"},
        "LandEffect": {"m_fSpeed": 10},
        "SimpleFadeColor": {"from": "#000000", "animationTime": 2}, "UVAnimation": {"uvAnimationRate": [0.4, 0.1]},
        "AniMeshRendererColor": {"NewColor": "#ff0000"},
        "children": {"Flat": {"BillBoard": {}},
                     "Fixed": {"rotation": [30, 0, 0], "BillBoard": {"IsRealBillBoard": false}}}})");
    Pass(3);
    const auto sprite = object->Get<Kit2dSprite>();
    EXPECT_NEAR(sprite->Color().r, 0.5, 0.02);
    EXPECT_NEAR(sprite->SharedMaterial()->GetColor("_MainTexOffset").r, 0.2, 0.02);
    EXPECT_EQ(sprite->SharedMaterial()->GetColor("_TintColor").g, 0);
    EXPECT_NEAR(object->Rotation().EulerAngles().z, 30, 0.2);
    EXPECT_NEAR((object->Find("Flat")->Rotation() * Vector3{0, 1, 0}).y, 1, 1e-4);
    EXPECT_NEAR((object->Find("Fixed")->Rotation() * Vector3{0, 0, 1}).z, -1, 1e-4);
}

TEST_F(ComponentsTest, ObjectIsHiddenOrDestroyedAfterItsClip) {
    const auto object = Make(R"({"Animation": {}})");
    const auto clip = std::make_shared<AnimationClip>();
    clip->length = 1;
    object->Get<Animation>()->AddClip(clip, "burst");
    const auto ending = object->Add<AnimationEndBehavior>();
    for (int play = 0; play < 2; play++) {
        object->SetActive(true);
        Pass(0.9);
        EXPECT_TRUE(object->ActiveSelf() && object->Get<Animation>()->IsPlaying("burst"));
        Pass(0.2);
        EXPECT_FALSE(object->ActiveSelf());
    }
    ending->isDestroy = true;
    object->SetActive(true);
    Pass(1.1);
    EXPECT_FALSE(object);
}

TEST_F(ComponentsTest, RotatesAroundItsOwnOrTheWorldsAxes) {
    for (const bool worldSpace : {false, true}) {
        const auto object = Make(R"({"rotation": [0, 180, 0], "ParticleRot": {"rotationValue": [0, 0, 90]}})");
        object->Get<ParticleRot>()->worldSpace = worldSpace;
        Pass(1);
        EXPECT_NEAR((object->Rotation() * Vector3{0, 1, 0}).x, worldSpace ? -1 : 1, 0.01);
    }
}

TEST_F(ComponentsTest, DropTurnsTheShortWayInRealTime) {
    const auto drop = Make(R"({"at": [0, 0, 0]})");
    Effects().StartRoutine(DropMotions::RotateObject(drop, {0, 0, -90}, 1));
    Clock::SetScale(0);
    Pass(0.34);
    EXPECT_NEAR(drop->LocalRotation().EulerAngles().z, 360 - 45, 3) << "it turns fast at first";
    Pass(0.7);
    EXPECT_NEAR(drop->LocalRotation().EulerAngles().z, 270, 1);
}
