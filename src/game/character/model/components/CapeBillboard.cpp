#include "game/character/model/components/CapeBillboard.h"

#include "engine/Clock.h"
#include "engine/Fields.h"

COMPONENT(CapeBillboard);

void CapeBillboard::UpdateChildTrans() {
    if (!parent) return;
    elapsedTime += Clock::DeltaTime();
    const Vector3 scale = parent->WorldScale();
    Vector3 place = parent->Matrix().Point({0, 0, -rotationRadius});
    if (projectToBackPlane) place.z = parent->Position().z + scale.z * backPlaneDistance;
    const auto sway = [this](const MovingEffect& axis) { return axis.Enabled() ? axis.GetValue(elapsedTime) : 0; };
    Object().SetPosition(place + Vector3{scale.x * sway(xPos), scale.y * sway(yPos), scale.z * sway(zPos)});
    if (billboard) Object().SetRotation(targetQuaternion);
}

void CapeBillboard::MovingEffect::NameFields(Fields& f) {
    f("useDirection", useDirection);
    f("curve", curve);
    f("max", max);
    f("min", min);
    f("duration", duration);
    f("offset", offset);
}

void CapeBillboard::NameFields(Fields& f) {
    f("projectToBackPlane", projectToBackPlane);
    f("billboard", billboard);
    f("rotationRadius", rotationRadius);
    f("backPlaneDistance", backPlaneDistance);
    f("xPos", xPos);
    f("yPos", yPos);
    f("zPos", zPos);
    f("targetQuaternion", targetQuaternion);
}
