#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <memory>

/// Lets its object fall, rotate and collide with other bodies in the plane of the screen while it is active. It has the
/// shape of the object's BoxCollider and a mass of 1. The object's z doesn't change.
class Rigidbody : public Component {
public:
    float gravityScale = 1; // 1 is 9.81 units per second squared

    // Forces and torques act for one fixed step.
    void AddForce(Vector2 force);
    void AddTorque(float torque); // positive is counterclockwise

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFixedStep() override;

private:
    std::shared_ptr<struct PhysicsWorld> world; // shared by all bodies, and destroyed with the last one
    class b2Body* body = nullptr;
};
