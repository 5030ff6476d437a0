#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/steps/Process.h"

/// A stream of sparks that fly from one point of a layer to another, in arcs to alternating sides.
class SparkFlight : public Process {
public:
    struct Look {
        int count;
        AnimationCurve launched;               // fraction of the sparks launched, as a function of time
        float launchTime, flightTime, hitTime; // hitTime: when the target flashes
        float angle;                           // spread in degrees
        float reach;                           // size of the arcs, relative to the distance
    };
    SparkFlight(Ref<SceneObject> layer, Vector3 from, Vector3 to, Look look); // in world coordinates

    void StartTask() override;
    void Update(float dt) override;
    void StopTask() override { SetState(ProcessState::Finish); }
    void OnExecutorStop() override { SetState(ProcessState::Finish); }

private:
    Vector2 NextWayPoint();
    struct Spark {
        Ref<SceneObject> object;
        Vector2 wayPoint;
        float startTime;
    };
    const Look look;
    Ref<SceneObject> layer, hit;
    Vector2 from, to;
    std::vector<Ref<SceneObject>> waiting;
    std::vector<Spark> flying;
    float elapsedTime = 0, curAngle = 0;
};
