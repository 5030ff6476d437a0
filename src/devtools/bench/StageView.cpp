/*
 * Sets the stage camera's zoom, position and direction from its fields in every frame, so that
 * edits show while the tool runs.
 */
#include "devtools/bench/StageView.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(StageView);

void StageView::NameFields(Fields& f) {
    f("height", height);
    f("middle", middle);
    f("fromBehind", fromBehind);
}

void StageView::OnFrame() {
    const Ref<Kit2dCamera> camera = StageMapCamera::Main()->tkCamera;
    camera->cameraSettings.orthographicPixelsPerMeter = Kit2dCamera::Reference.y / height;
    // Seen from behind, right is -x, so negating x keeps the tool on the same side.
    camera->Object().SetPosition({fromBehind ? -middle.x : middle.x, middle.y, fromBehind ? 10.f : -10.f});
    camera->Object().SetRotation(Quaternion::Euler(0, fromBehind ? 180 : 0, 0));
    camera->UpdateCameraMatrix();
}
