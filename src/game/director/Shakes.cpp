#include "game/director/Shakes.h"

#include "engine/Numbers.h"
#include "engine/Pixels.h"
#include "game/director/BattleDisplay.h"
#include "game/hud/placement/MovePosToAnchor.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/ValueSets.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

#include <numbers>

std::vector<BD_Shake_Data> BD_Shake_Data::Table() {
    using enum WeaponType;
    constexpr auto fade = DirectorTypes::AnimCurveType::EXPONENTIAL;
    const std::vector own{Faction::Player};
    return {
        {own, {THS, Mace, Spear}, {fade, {.6f, .8f}, {.15f, -.1f}, .2f}, {fade, {1.4f, 1.6f}, {.3f, -.2f}, .35f}},
        {own, {OHS, Knuckle, Dagger, DualBlade}, {fade, {.5f, .3f}, {.1f, 0}, .15f}, {fade, {1, .9f}, {.3f, 0}, .3f}},
        {own, {Bow, CrossBow, Gun}, {fade, {.3f, .2f}, {-.1f, 0}, .12f}, {fade, {.9f, .6f}, {-.3f, 0}, .3f}},
        {own, {Staff, Guitar}, {fade, {.3f, .3f}, {}, .15f}, {fade, {1, 1}, {}, .35f}},
        {{Faction::Monster}, {}, {fade, {.3f, .5f}, {}, .3f}, {fade, {1.2f, 1.8f}, {.2f, 0}, .5f}},
    };
}

/// x and y come from two different random points in the unit circle.
static Vector2 Jitter() {
    constexpr float turn = 2 * std::numbers::pi_v<float>;
    const auto one = [] { return std::sqrt(Random::Value()) * std::cos(Random::Value() * turn); };
    return {one(), one()};
}

// The main camera.

void BD_Shake::Play(eShakeType type, AnimCurveType curve, Vector2 strength, Vector2 offset, int facingDir,
                    float duration, Action action) {
    if (!CheckShakeIsAvailable(strength, type)) return;
    const Vector3 lean{offset.x * static_cast<float>(facingDir), offset.y, 0};
    const auto shake = [=, this](float nt) {
        const Vector2 by = Jitter() * (1 - nt);
        const MainCameraData& main = director.mainCam;
        main.stageMapCamera->SetFollowOffset(main.Get_DefaultOffset() + lean +
                                             Vector3{by.x * strength.x, by.y * strength.y, 0});
    };
    Start({.curve = curve,
           .duration = duration,
           .prepare =
               [=, this] {
                   curShakeType = type;
                   curStrength = strength;
               },
           .apply = shake,
           .end = [this] { ResetValue(); }},
          std::move(action));
}

void BD_Shake::Play(float duration) { Play(eShakeType::NONE, AnimCurveType::EXPONENTIAL, {1, 1}, {}, 1, duration); }

void BD_Shake::Play(eShakeType type, const BD_Shake_Data::Shake& shake, int facingDir) {
    Play(type, shake.curveType, shake.strength, shake.offset, facingDir, shake.durationTime);
}

void BD_Shake::Play(WeaponType weaponType, bool isSkill, int facingDir) {
    for (const BD_Shake_Data& row : director.bd_Shake_Data)
        if (std::ranges::count(row.faction, Faction::Player) && std::ranges::count(row.weaponType, weaponType))
            return isSkill ? Play(eShakeType::PLAYER_SKILL, row.strong, facingDir)
                           : Play(eShakeType::PLAYER_ATTACK, row.weak, facingDir);
}

void BD_Shake::Play(bool isVisible, int facingDir) {
    for (const BD_Shake_Data& row : director.bd_Shake_Data)
        if (std::ranges::count(row.faction, Faction::Monster))
            return Play(eShakeType::MONSTER_SKILL, isVisible ? row.strong : row.weak, facingDir);
}

bool BD_Shake::CheckShakeIsAvailable(Vector2 newStrength, eShakeType nextShakeType) const {
    if (curShakeType == eShakeType::NONE || curShakeType >= nextShakeType) return true;
    return progress > 0.7f && curStrength.Length() < newStrength.Length();
}

void BD_Shake::ResetValue() {
    director.mainCam.stageMapCamera->SetFollowOffset(director.mainCam.Get_DefaultOffset());
    curShakeType = eShakeType::NONE;
}

// The UI.

void BD_ShakeOffset::Play(Ref<SceneObject> obj, float duration, Action action) {
    if (!anchor) {
        if (obj) anchor = obj->Get<MovePosToAnchor>();
        if (!anchor) return Reset();
        originalOffset = anchor->offset;
    }
    Start({.curve = AnimCurveType::FREE_VIBRATION,
           .duration = duration,
           .frequency = shakingFrequency,
           .apply = [this](float value) { Swing(value); },
           .end = [this] { ResetValue(); }},
          std::move(action));
}

void BD_ShakeOffset::Swing(float value) const {
    if (!anchor) return;
    anchor->offset = originalOffset + Vector3{shakingStrength.x, shakingStrength.y, 0} * (value / PixelsPerUnit);
    anchor->UpdatePos();
}

void BD_ShakeUI::Play(float duration, Action action) {
    Start({.curve = AnimCurveType::FREE_VIBRATION,
           .duration = duration,
           .frequency = shakingFrequency,
           .apply = [this](float value) { Swing(value); },
           .end = [this] { ResetValue(); }},
          std::move(action));
}

void BD_ShakeUI::Swing(float value) const {
    director.uiCam.camera->CameraSettings().orthographicPixelsPerMeter =
        director.uiCam.default_PixelsPerMeter + shakingStrength * value;
}

// An object.

void BD_ShakeObj::Play(Ref<SceneObject> target, AnimCurveType curve, float duration, Action action) {
    const auto dying = [this, amplitude = 1.f](float nt) mutable {
        Jolt(amplitude);
        amplitude *= 1 - nt;
    };
    Shake(target, {.curve = curve, .duration = duration, .apply = dying}, std::move(action));
}

void BD_ShakeObj::Play(Ref<SceneObject> target, float strength, AnimationCurve curve, float duration, Action action) {
    ResetTimes();
    Shake(target, {.duration = duration, .apply = [=, this](float) { Jolt(curve.Evaluate(progress) * strength); }},
          std::move(action));
}

void BD_ShakeObj::Shake(Ref<SceneObject> target, Steps steps, Action action) {
    steps.prepare = [=, this] {
        targetTrans = target;
        if (targetTrans) targetDefaultPos = target->LocalPosition();
    };
    steps.lost = [this] { return !targetTrans; };
    steps.putBack = PutBack::Yes;
    Start(std::move(steps), std::move(action));
}

void BD_ShakeObj::Jolt(float amplitude) const {
    const Vector2 at = targetDefaultPos.XY() + Jitter() * amplitude;
    targetTrans->SetLocalPosition({at.x, at.y, targetTrans->LocalPosition().z});
}

void BD_ShakeObj::ResetValue() {
    if (const auto target = std::exchange(targetTrans, nullptr)) target->SetLocalPosition(targetDefaultPos);
}
