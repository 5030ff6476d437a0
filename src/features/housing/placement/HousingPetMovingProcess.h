#pragma once
#include "engine/SceneObject.h"

class PetAnimation;

/// A pet's life in a house: it walks up and down its free cells for five seconds, shows its trick, and starts over.
class HousingPetMovingProcess {
public:
    HousingPetMovingProcess(Ref<SceneObject> petInstance, Ref<SceneObject> petModel, Ref<PetAnimation> petAnimation);

    /// Between two columns; the pet's own is where it is placed. `yOffset` is how many rows below that it walks.
    void StartMoving(int placedX, int minX, int maxX, int yOffset);
    /// The same, where one that began with the room would be now: alike for all who look on.
    void StartSyncMoving(int placedX, int minX, int maxX, int yOffset);
    void ResetMovingRange(int placedX, int minX, int maxX); // of a walk that goes on
    void ReturnToPlacedPos();
    void StopMoving();
    void UpdateProcess(); // a fixed step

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
