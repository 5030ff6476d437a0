#include "features/housing/placement/HousingPetMovingProcess.h"

#include "engine/Clock.h"
#include "game/hub/Channel.h"
#include "game/pets/PetAnimation.h"
#include "ground/data/tables/constants/HousingValues.h"

using Constants::HousingValues::CellHeight, Constants::HousingValues::CellWidth;

static constexpr float Speed = 1, WalkingTime = 5;
static constexpr Vector3 Anchor{0.16f, -0.32f, -5}; // bottom centre of the pet's cells
static const Quaternion IdleRotation = Quaternion::Euler(0, 140, 0);

HousingPetMovingProcess::HousingPetMovingProcess(Ref<SceneObject> instance, Ref<SceneObject> model,
                                                 Ref<PetAnimation> animation)
    : petInstance(instance), petModel(model), petAnimation(animation),
      castingTime(animation->GetCatingAnimationLength()) {
    StopMoving();
}

void HousingPetMovingProcess::ResetMovingRange(int placedX, int from, int to) {
    minX = from;
    maxX = to;
    leftPos = CellWidth * static_cast<float>(minX - placedX) + Anchor.x;
    rightPos = CellWidth * static_cast<float>(maxX - placedX) + Anchor.x;
}

void HousingPetMovingProcess::StandAt(float x, int yOffset) {
    petInstance->SetLocalPosition({x, Anchor.y - CellHeight * static_cast<float>(yOffset), Anchor.z});
}

void HousingPetMovingProcess::RotateTo(Direction direction) {
    curDir = direction;
    petModel->SetLocalRotation(Quaternion::Euler(0, 90.f * static_cast<float>(direction), 0));
}

void HousingPetMovingProcess::StartMoving(int placedX, int from, int to, int yOffset) {
    isMoving = true;
    ResetMovingRange(placedX, from, to);
    isCasting = false;
    patternElapsedTime = 0;
    petAnimation->PlayRunAnimation();
    StandAt(Anchor.x, yOffset);
    RotateTo(Right);
}

void HousingPetMovingProcess::StartSyncMoving(int placedX, int from, int to, int yOffset) {
    isMoving = true;
    ResetMovingRange(placedX, from, to);
    const double time = OwnChannel().realTimeSinceStartup(), loop = WalkingTime + castingTime;
    const double rounds = std::floor(time / loop);
    patternElapsedTime = static_cast<float>(time - rounds * loop);
    isCasting = patternElapsedTime > WalkingTime;
    if (!isCasting) petAnimation->PlayRunAnimation();

    const double span = rightPos - leftPos;
    const double way = Speed * (std::min(patternElapsedTime, WalkingTime) + rounds * WalkingTime);
    const double turns = span > 0 ? std::floor(way / span) : 0;
    const float past = span > 0 ? static_cast<float>(way - turns * span) : 0;
    const bool goesBack = std::fmod(turns, 2) != 0;
    StandAt(goesBack ? rightPos - past : leftPos + past, yOffset);
    RotateTo(goesBack ? Left : Right);
}

void HousingPetMovingProcess::ReturnToPlacedPos() { petInstance->SetLocalPosition(Anchor); }

void HousingPetMovingProcess::StopMoving() {
    isMoving = false;
    petAnimation->PlayIdleAnimation(1);
    ReturnToPlacedPos();
    petModel->SetLocalRotation(IdleRotation);
}

void HousingPetMovingProcess::UpdateProcess() {
    patternElapsedTime += Clock::FixedStep();
    if (patternElapsedTime >= WalkingTime && !isCasting) {
        petAnimation->PlayCastingAnimation(1);
        isCasting = true;
    } else if (patternElapsedTime >= WalkingTime + castingTime) {
        petAnimation->PlayRunAnimation();
        isCasting = false;
        patternElapsedTime = 0;
    }
    if (isCasting || leftPos == rightPos || !petInstance) return;
    Vector3 at = petInstance->LocalPosition();
    if (curDir == Right && at.x >= rightPos) RotateTo(Left);
    else if (curDir == Left && at.x <= leftPos) RotateTo(Right);
    at.x += static_cast<float>(curDir) * Speed * Clock::FixedStep();
    petInstance->SetLocalPosition(at);
}
