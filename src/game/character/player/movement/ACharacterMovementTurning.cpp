#include "engine/Clock.h"
#include "engine/Lerp.h"
#include "game/character/player/movement/ACharacterMovement.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/SocialValues.h"

#include <numbers>

static constexpr float degree = std::numbers::pi_v<float> / 180;

Vector3 ACharacterMovement::ModelForward() const { return model->Rotation() * Vector3{0, 0, 1}; }

void ACharacterMovement::SetModelForward(Vector3 forward) {
    if (!model || forward == Vector3{}) return;
    const float pitch = std::atan2(-forward.y, std::hypot(forward.x, forward.z));
    model->SetRotation(Quaternion::Euler(pitch / degree, std::atan2(forward.x, forward.z) / degree, 0));
}

void ACharacterMovement::SetRotation(float x, float y, float z, bool smooth) {
    forwardVector = {x, y, z};
    rotateEndTime = smooth ? Clock::Time() + rotationTime : 0;
    if (!smooth) SetModelForward(forwardVector);
}

void ACharacterMovement::RotationProcess() {
    if (!model || Clock::Time() >= rotateEndTime) return;
    const float t = rotationTime - (rotateEndTime - Clock::Time());
    if (t > 0.95f) SetRotation(forwardVector.x, forwardVector.y, forwardVector.z, false);
    else SetModelForward(Lerp(ModelForward(), forwardVector, t));
}

void ACharacterMovement::OnSetRotation() {
    const CharacterStateContainer& state = *CharacterState;
    const auto facing = static_cast<float>(state.facingDirection);
    rotateEndTime = 0;
    if (state.isDying) return;
    if (state.isAttacking) return SetRotation(facing, 0, 0, false);
    if (state.movementState == MovementStates::Idle) return SetRotation(facing, 0, -1, true);
    const bool upright = state.movementState == MovementStates::Climb && !state.isHorizontalRope;
    SetRotation(upright ? 1 : facing, 0, 0, false);
}

void ACharacterMovement::ShowMotionByDirection(int nDirection) {
    SetRotation(static_cast<float>(nDirection) * Constants::D_SOCIALMOTION_ANGLE, 0, -1, false);
}

void ACharacterMovement::ShowMotionByAngle(int nDirection, int nAngle) {
    const int finite = nAngle == 0 ? 1 : nAngle == 180 ? 179 : nAngle;
    SetRotation(static_cast<float>(nDirection), 0, std::tan(static_cast<float>(finite + 90) * degree), false);
}

void ACharacterMovement::StartMotionByAngle(int nDirection, int nAngle, float fTime) {
    ShowMotionByAngle(nDirection, nAngle);
    CoroutineManager::Instance()->AddCoroutine(this, TurnToAngle(nDirection, nAngle, fTime));
}

Routine ACharacterMovement::TurnToAngle(int nDirection, int nAngle, float fTime) {
    if (std::exchange(m_bIsSocialRotating, true)) co_return;
    co_yield nullptr;
    for (float timer = Clock::DeltaTime(); timer <= fTime && fTime > 0; timer += Clock::DeltaTime()) {
        const float t = timer / fTime, eased = t * t * (3 - 2 * t);
        ShowMotionByAngle(nDirection, static_cast<int>(static_cast<float>(nAngle) + 90 * (1 - eased)));
        co_yield nullptr;
    }
    m_bIsSocialRotating = false;
}
