#pragma once
#include "engine/SceneObject.h"

class Kit2dCamera;

/// Makes the minigame's camera follow the character, without leaving the field.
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
    Vector3 ClampToBoundary(Vector3 pos) const; // if the field is too small, its left and lower edges are visible

    void OnAfterFrame() override;

private:
    void Approach(float part);
    Ref<Kit2dCamera> cam;
    Rect boundary;
    Ref<SceneObject> followingTarget;
    Vector3 followingOffset;
};
