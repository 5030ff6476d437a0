#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <memory>

/// Lets its object fall, spin and bump into other bodies in the plane of the screen, while it is active. It has the
/// shape of the object's BoxCollider and a mass of 1; the object keeps its z.
class Rigidbody : public Component {
public:
    float gravityScale = 1; // of 9.81 units a second squared

    // Each acts for one fixed step.
    void AddForce(Vector2 force);
    void AddTorque(float torque); // against the clock

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFixedStep() override;

private:
    std::shared_ptr<struct PhysicsWorld> world; // lives while a body is in it
    class b2Body* body = nullptr;
};
