#pragma once
#include "engine/SceneObject.h"

class Kit2dCamera;

/// Lets the minigame's camera follow the character, within the field.
class NewCameraController : public Component {
public:
    void Init(Ref<Kit2dCamera> camera) { cam = camera; }
    Rect Extent() const;
    void SetFollowingTarget(Ref<SceneObject> target, Vector3 offset) {
        followingTarget = target;
        followingOffset = offset;
    }
    void SetBoundary(Rect field) { boundary = field; }
    void MoveToFollowingTarget() { Approach(1); }
    Vector3 ClampToBoundary(Vector3 pos) const; // in too small a field the left and lower edges win

    void OnAfterFrame() override;

private:
    void Approach(float part);
    Ref<Kit2dCamera> cam;
    Rect boundary;
    Ref<SceneObject> followingTarget;
    Vector3 followingOffset;
};
