#include "engine/Rigidbody.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"

#include <box2d/box2d.h>
#include <numbers>

COMPONENT(Rigidbody);

struct PhysicsWorld {
    b2World bodies{{0, -9.81f}};
    double steppedAt = -1; // the time of the last step: the first body called in a fixed step moves all bodies
};

namespace {

constexpr float degreesPerRadian = 180 / std::numbers::pi_v<float>;
PerRun<std::weak_ptr<PhysicsWorld>> sharedWorld;

} // namespace

void Rigidbody::NameFields(Fields& f) { f("gravityScale", gravityScale); }

void Rigidbody::OnEnable() {
    const BoxCollider& box = *Object().Get<BoxCollider>();
    const Vector3 at = Object().Position(), scale = Object().WorldScale();
    const float width = std::max(std::abs(box.size.x * scale.x), 0.1f);
    const float height = std::max(std::abs(box.size.y * scale.y), 0.1f);
    b2PolygonShape shape;
    shape.SetAsBox(width / 2, height / 2, {box.center.x * scale.x, box.center.y * scale.y}, 0);

    b2BodyDef start;
    start.type = b2_dynamicBody;
    start.position = {at.x, at.y};
    start.angle = Object().Rotation().EulerAngles().z / degreesPerRadian;
    start.gravityScale = gravityScale;

    world = sharedWorld->lock();
    if (!world) *sharedWorld = world = std::make_shared<PhysicsWorld>();
    body = world->bodies.CreateBody(&start);
    body->CreateFixture(&shape, 1 / (width * height));
}

void Rigidbody::OnDisable() {
    if (body) world->bodies.DestroyBody(std::exchange(body, nullptr));
    world = nullptr;
}

void Rigidbody::OnFixedStep() {
    if (!body) return;
    if (std::exchange(world->steppedAt, Clock::Time()) != Clock::Time()) world->bodies.Step(Clock::DeltaTime(), 8, 3);
    Object().SetPosition({body->GetPosition().x, body->GetPosition().y, Object().Position().z});
    Object().SetRotation(Quaternion::Euler(0, 0, body->GetAngle() * degreesPerRadian));
}

void Rigidbody::AddForce(Vector2 force) {
    if (body) body->ApplyForceToCenter({force.x, force.y}, true);
}

void Rigidbody::AddTorque(float torque) {
    if (body) body->ApplyTorque(torque, true);
}
