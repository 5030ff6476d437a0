#pragma once
#include "engine/SceneObject.h"

class PetAnimation;

/// A pet's behaviour in a house, in a loop: it walks back and forth on its free cells for five seconds, then does its
/// trick.
class HousingPetMovingProcess {
public:
    HousingPetMovingProcess(Ref<SceneObject> petInstance, Ref<SceneObject> petModel, Ref<PetAnimation> petAnimation);

    /// Lets the pet walk between two columns, `yOffset` rows below its place.
    void StartMoving(int placedX, int minX, int maxX, int yOffset);
    /// Like StartMoving, but as if the pet had been walking since the room was created, so that all players see it in
    /// the same place.
    void StartSyncMoving(int placedX, int minX, int maxX, int yOffset);
    void ResetMovingRange(int placedX, int minX, int maxX); // changes the range while walking
    void ReturnToPlacedPos();
    void StopMoving();
    void UpdateProcess(); // call once per fixed step

    int minX = -1, maxX = -1;
    bool isMoving = false;

private:
    enum Direction { Left = -1, Right = 1 };
    void StandAt(float x, int yOffset);
    void RotateTo(Direction direction);

    Ref<SceneObject> petInstance, petModel;
    Ref<PetAnimation> petAnimation;
    float leftPos = 0, rightPos = 0;
    float castingTime, patternElapsedTime = 0;
    bool isCasting = false;
    Direction curDir = Right;
};
