#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/steps/Process.h"

/// A stream of sparks from one place of a layer to another, on arcs to both sides in turn.
class SparkFlight : public Process {
public:
    struct Look {
        int count;
        AnimationCurve launched;               // the part of them that has set out, by the part of the time
        float launchTime, flightTime, hitTime; // the target flashes from the last one on
        float angle;                           // in degrees: how wide they spread
        float reach;                           // of the arcs, as a part of the way
    };
    SparkFlight(Ref<SceneObject> layer, Vector3 from, Vector3 to, Look look); // places in the world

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
