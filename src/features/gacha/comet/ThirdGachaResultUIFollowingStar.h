#pragma once
#include "engine/SceneObject.h"
#include "engine/Vector.h"

/// Steers its object towards a target, and disappears there. Positions are relative to the parent that both share.
class ThirdGachaResultUIFollowingStar : public Component {
public:
    struct Data {
        float maxSpeed = 50, maxAcceleration = 20;
        float stopRadius = 1, slowRadius = 10;
        float targetTime = 0.1f; // seconds to reach the wanted speed
    };
    void Init(const Data& data, Ref<SceneObject> target, Vector3 startPos, Vector3 shootVel);
    bool PlayingAnim = false, Finished = false;
    void Consume() { Finished = false; }
    void OnFrame() override;

private:
    Data data;
    Ref<SceneObject> target;
    Vector3 velocity;
};
