/*
 * Moves the object part of the way to its target after each frame, then clamps it so that the view
 * stays inside the boundary.
 */
#include "app/patch/minigame/NewCameraController.h"

#include "engine/Clock.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

#include <algorithm>

Rect NewCameraController::Extent() const { return cam->ScreenExtents(); }

Vector3 NewCameraController::ClampToBoundary(Vector3 pos) const {
    const float halfWidth = Extent().width / 2, halfHeight = Extent().height / 2;
    // The lower bound is applied last, so it wins in a small field: with x 0, width 4 and half
    // width 3, the result is 3, not 1.
    return {std::max(std::min(pos.x, boundary.Right() - halfWidth), boundary.x + halfWidth),
            std::max(std::min(pos.y, boundary.Top() - halfHeight), boundary.y + halfHeight), pos.z};
}

void NewCameraController::Approach(float part) {
    const Vector3 now = Object().Position();
    const Vector3 next = now + (followingTarget->Position() + followingOffset - now) * part;
    Object().SetPosition(ClampToBoundary({next.x, next.y, now.z}));
}

void NewCameraController::OnAfterFrame() {
    // The cap stops a long frame from overshooting: 0.3 s would give 1.5.
    if (followingTarget) Approach(std::min(5 * Clock::SmoothDeltaTime(), 1.f));
}
