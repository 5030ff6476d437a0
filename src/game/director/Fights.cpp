/*
 * Turns events of a fight into effects: attacks shake the camera if the user's setting is above 1,
 * a skill darkens the map for the length of its animation, and a hit zooms in and back.
 */
#include "game/director/BattleDisplay.h"
#include "ground/core/settings/UserGameSettings.h"

using enum DirectorTypes::eOrvaneCameraType;

void BattleDisplay::HandleOnAttack(WeaponType weaponType, bool isSkill, int facingDir) {
    if (UserGameSettings::nAllowAttackShake() > 1) bd_Shake.Play(weaponType, isSkill, facingDir);
}

void BattleDisplay::HandleOnAttack(bool isVisible, int facingDir) {
    if (UserGameSettings::nAllowAttackShake() > 1) bd_Shake.Play(isVisible, facingDir);
}

void BattleDisplay::HandlePlayerSkillStart(float skillAnimationLength) {
    bd_ChangeMapColor.Play(skillAnimationLength, {0.4f, 0.4f, 0.4f, 1});
}

void BattleDisplay::ZoomOnHit(float dt) {
    // Another hit came during the zoom in. Its action must not run any more, or it would start
    // zooming back during the new zoom in.
    if (zoomStep == 0) {
        bd_CameraZoom.DropAction();
        bd_CameraZoom.Reset();
    }
    zoomStep = 0;
    bd_CameraZoom.Play(MAIN, AnimCurveType::LOGARITHMIC, 0.3f, 1.1f, [this, dt] {
        zoomStep = 1;
        bd_CameraZoom.Play(MAIN, AnimCurveType::EXPONENTIAL, dt);
    });
}
