#include "features/gacha/comet/ThirdGachaResultUIFollowingStar.h"

#include "engine/Clock.h"

COMPONENT(ThirdGachaResultUIFollowingStar);

void ThirdGachaResultUIFollowingStar::Init(const Data& settings, Ref<SceneObject> follow, Vector3 startPos,
                                           Vector3 shootVel) {
    data = settings;
    target = follow;
    velocity = shootVel;
    Object().SetLocalPosition(startPos);
    Object().SetActive(true);
    PlayingAnim = true;
    Finished = false;
}

static Vector3 Shortened(Vector3 vector, float most) {
    const float length = vector.Length();
    return length > most ? vector * (most / length) : vector;
}

void ThirdGachaResultUIFollowingStar::OnFrame() {
    if (!PlayingAnim) return;
    const float dt = Clock::DeltaTime();
    Vector3 way = target->LocalPosition() - Object().LocalPosition();
    way.z = 0;
    const float distance = way.Length();
    if (distance < data.stopRadius) {
        PlayingAnim = false;
        Finished = true;
        return Object().SetActive(false);
    }
    Vector3 acceleration = way * (data.maxAcceleration / distance);
    if (distance <= data.slowRadius) {
        const Vector3 wanted = way * (data.maxSpeed / data.slowRadius);
        acceleration = Shortened((wanted - velocity) * (1 / data.targetTime), data.maxAcceleration);
    }
    velocity = Shortened(velocity + acceleration * dt, data.maxSpeed);
    Object().SetLocalPosition(Object().LocalPosition() + velocity * dt);
}
