#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"

/// Keeps its object behind its parent, and lets it sway if the template says so.
class CapeBillboard : public Component {
public:
    /// Swaying along one axis.
    struct MovingEffect {
        bool useDirection = false;
        AnimationCurve curve;
        float max = 1, min = -1, duration = 1, offset = 0;

        bool Enabled() const { return useDirection; }
        float GetValue(float time) const { return (max - min) * curve.Evaluate(offset + time / duration) + min; }
        void NameFields(Fields& f);
    };

    bool projectToBackPlane = false; // if true, the cape keeps its depth when the parent rotates
    bool billboard = false;          // if true, the cape always faces the camera
    float rotationRadius = 1, backPlaneDistance = 1;
    MovingEffect xPos, yPos, zPos;
    Quaternion targetQuaternion = Quaternion::Euler(0, 180, 0);

    void UpdateChildTrans();

    void NameFields(Fields& f) override;
    void OnStart() override { parent = Object().Parent(); }
    void OnLateFrame() override { UpdateChildTrans(); }

private:
    Ref<SceneObject> parent;
    float elapsedTime = 0;
};
