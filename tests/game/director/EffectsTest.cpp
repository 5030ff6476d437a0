#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/draw/Picture.h"
#include "game/hud/placement/MovePosToAnchor.h"
#include "ground/core/ValueSets.h"
#include "ground/core/settings/UserGameSettings.h"
#include "tests/game/director/DirectorTest.h"

TEST_F(DirectorTest, ResetRestoresEachEffectAndCallsBackOnce) {
    BattleDisplay& d = Director();
    const auto thing = SceneObject::Create("Thing");
    const auto shown = [](const Kit2dCamera& camera) { return camera.Object().GetAllInChildren<Kit2dSprite>().size(); };
    const auto state = [&] {
        return std::tuple(Zoom(), MainCamera().Object().Rotation(), FollowOffset(), Clock::Scale(),
                          d.uiCam.camera->CameraSettings().orthographicPixelsPerMeter, thing->LocalPosition(),
                          shown(MainCamera()), shown(*d.uiCam.camera), d.isDoingCameraEffect());
    };
    const struct {
        const char* name;
        bool endsAtRest;
        Action play;
    } effects[] = {
        {"zoom", false, [&] { d.bd_CameraZoom.Play(MAIN, Curve::LINEAR, 1, 2, Counted()); }},
        {"turn", false, [&] { d.bd_CameraRotate.Play(MAIN, Curve::LINEAR, 1, Vector2{20, 0}, Counted()); }},
        {"close-up", false,
         [&] { d.bd_CameraTransform.Play(thing, 2, Curve::LINEAR, Curve::LINEAR, 1, {}, Counted()); }},
        {"slow motion", false, [&] { d.bd_ControlTimeScale.Play(Curve::LINEAR, 1, 0.3f, Counted()); }},
        {"shake", true, [&] { d.bd_Shake.Play(eShakeType::NONE, Curve::LINEAR, {1, 1}, {}, 1, 1, Counted()); }},
        {"throb", true, [&] { d.bd_ShakeUI.Play(1, Counted()); }},
        {"jolt", true, [&] { d.bd_ShakeObj.Play(thing, 1, AnimationCurve::Linear(), 1, Counted()); }},
        {"fade", true, [&] { d.bd_FadeEffect.Play(UI, Curve::LINEAR, 1, Counted()); }},
        {"flash", true, [&] { d.bd_FlashEffect.Play(MAIN, Curve::LINEAR, 1, Counted()); }},
        {"plate", true, [&] { d.bd_BlackBG.Play(1, Counted()); }},
        {"picture", true, [&] { d.bd_ImagePopUp.Play("01_01", Curve::LINEAR, 1, Counted()); }},
        {"alert", true, [&] { d.bd_OnScreenAlert.Play(Alert::DUNGEON_ENTER, Counted(), true); }},
    };
    const auto rest = state();
    for (const auto& [name, endsAtRest, play] : effects) {
        SCOPED_TRACE(name);
        calls = 0;
        play();
        Wait(0.4);
        EXPECT_NE(state(), rest);
        play();
        Wait(0.4); // the second effect has ended the first one early
        EXPECT_EQ(calls, 1);
        d.Reset();
        Wait(0.2);
        EXPECT_EQ(state(), rest);
        EXPECT_EQ(calls, 2);

        play();
        Wait(2);
        EXPECT_EQ(state() == rest, endsAtRest);
        d.Reset();
        EXPECT_EQ(calls, 3);
    }
}

TEST_F(DirectorTest, CallbackCanPlayTheSameEffectAgain) {
    auto& zoom = Director().bd_CameraZoom;
    const auto toThree = [&] { zoom.Play(MAIN, Curve::LINEAR, 1, 3, Counted()); };
    zoom.Play(MAIN, Curve::LINEAR, 1, 2, toThree);
    zoom.Reset();
    Wait(1.2);
    EXPECT_EQ(Zoom(), 3);

    zoom.Play(MAIN, Curve::LINEAR, 1, 2, toThree);
    zoom.Play(MAIN, Curve::LINEAR, 0.2f, 4); // also ends the effect that the callback `toThree` starts
    Wait(1.2);
    EXPECT_EQ(Zoom(), 4);
    EXPECT_EQ(calls, 2);

    Action again = [&] {
        calls++;
        zoom.Play(MAIN, Curve::LINEAR, 1, 2, again);
    };
    again();
    zoom.Play(MAIN, Curve::LINEAR, 0, 5);
    Wait(2);
    EXPECT_EQ(Zoom(), 5);
}

TEST_F(DirectorTest, EffectsUseRealTimeButCloseUpsGameTime) {
    Clock::SetScale(0.25f);
    auto& zoom = Director().bd_CameraZoom;
    zoom.delayTime = 0.5f;
    zoom.Play(MAIN, Curve::LINEAR, 1, 2);
    Wait(0.4);
    EXPECT_EQ(Zoom(), 1);
    Wait(0.6);
    EXPECT_NEAR(Zoom(), 1.5, 0.1);
    Wait(0.7);
    EXPECT_EQ(zoom.delayTime, 0);
    zoom.Reset();

    const auto target = SceneObject::Create("Target");
    Director().bd_CameraTransform.Play(target, 2, Curve::LINEAR, Curve::LINEAR, 1, {}, Counted());
    Wait(1);
    EXPECT_NEAR(Zoom(), 1.25, 0.05);
    DestroyNow(target);
    Wait(0.1);
    EXPECT_EQ(Zoom(), 1);
    EXPECT_EQ(calls, 1);
}

TEST_F(DirectorTest, CameraTurnsTheShorterWay) {
    Director().bd_CameraRotate.Play(MAIN, Curve::LINEAR, 1, Vector2{10, 0}, Vector2{350, 0}, {});
    Wait(0.5);
    EXPECT_NEAR(std::remainder(MainCamera().Object().Rotation().EulerAngles().x, 360.f), 0, 2);
}

TEST_F(DirectorTest, SecondPunchInRestartsAndReturnsOnce) {
    Director().ZoomOnHit(0.5f);
    Wait(0.2);
    Director().ZoomOnHit(0.5f);
    EXPECT_EQ(Zoom(), 1);
    Wait(0.35);
    EXPECT_NEAR(Zoom(), 1.1, 0.01);
    Wait(0.7);
    EXPECT_EQ(Zoom(), 1);
}

TEST_F(DirectorTest, AttackShakesDependOnOptionDirectionAndRank) {
    BattleDisplay& d = Director();
    d.bd_Shake_Data = {
        {{Faction::Player}, {WeaponType::Bow}, {Curve::LINEAR, {}, {1, 0}, 1}, {Curve::LINEAR, {}, {2, 0}, 1}},
        {{Faction::Monster}, {}, {Curve::LINEAR, {}, {3, 0}, 1}, {Curve::LINEAR, {}, {4, 0}, 1}}};
    UserGameSettings::SetnAllowAttackShake(1);
    d.HandleOnAttack(WeaponType::Bow, true, 1);
    UserGameSettings::SetnAllowAttackShake(2);
    d.HandleOnAttack(WeaponType::Gun, true, 1);
    EXPECT_FALSE(d.bd_Shake.IsPlaying());

    d.HandleOnAttack(WeaponType::Bow, true, -1);
    EXPECT_EQ(FollowOffset().x, -2);
    d.HandleOnAttack(true, 1);
    d.HandleOnAttack(WeaponType::Bow, false, 1);
    EXPECT_EQ(FollowOffset().x, 4);
    Wait(1.2);
    d.HandleOnAttack(WeaponType::Bow, false, 1);
    EXPECT_EQ(FollowOffset().x, 1);
}

TEST_F(DirectorTest, ShakingObjectsCanBeDestroyedOrReturnToTheirAnchor) {
    const auto thing = SceneObject::Create("Thing");
    Director().bd_ShakeObj.Play(thing, Curve::EXPONENTIAL, 100, Counted());
    DestroyNow(thing);
    Wait(0.2);
    EXPECT_EQ(calls, 1);

    const auto anchored = SceneObject::Create("Anchored");
    anchored->Add<MovePosToAnchor>()->offset = {3, 3, 0};
    Wait(0.1);
    const Vector3 rest = anchored->Position();
    Director().bd_ShakeOffset_Stats.Play(anchored, 1);
    Wait(0.25);
    EXPECT_NE(anchored->Position(), rest);
    Director().bd_ShakeOffset_Stats.Play(anchored, 1);
    Wait(1.2);
    EXPECT_EQ(anchored->Position(), rest);
}

TEST_F(DirectorTest, FadeCoversAWideScreenAndRemovesTheOldFilter) {
    auto& fade = Director().bd_FadeEffect;
    fade.Play(MAIN, Curve::LINEAR, 1);
    fade.Play(UI, Curve::CONSTANT_ONE, 5, -1.f, 2.f, Counted());
    UseScreen(1600, 720);
    Wait(0.2);
    EXPECT_FALSE(fade.FilterOf(MAIN)->Object().ActiveSelf());
    Picture("fade");
    const auto shot = ::Picture::FromPng(ReadFile("build/pictures/fade.png"));
    EXPECT_EQ(std::ranges::count_if(shot.pixels, [](Color32 each) { return each.r || each.g || each.b; }), 0);
}

TEST_F(DirectorTest, VibrationPatternDependsOnTheOption) {
    Device::SetVibrator(Counted());
    Director().bd_VibratorService.Play({0, 1, 0.2f, 1, 0.2f});
    Wait(1.1);
    EXPECT_EQ(calls, 1);
    UserGameSettings::SetUseVibration(false);
    Director().bd_VibratorService.Play({0, 0, 0, 0, 0, 0});
    Wait(3);
    EXPECT_EQ(calls, 2);
}
