/*
 * Keeps a list of debug drawings and runs the enabled ones whenever the overlay draws. The path
 * goes from the overlay's signal to Draw, then through DebugProcess to the entry's own signal,
 * where CameraDebug has registered its Debug method. The list is filled in OnStart, so before that
 * there are neither fields nor drawings.
 */
#include "devtools/drawing/TransformDebugUtil.h"

#include "devtools/bench/Overlay.h"
#include "engine/Fields.h"
#include "engine/Rects.h"
#include "engine/draw/Camera.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

#include <numbers>

COMPONENT(TransformDebugUtil);
COMPONENT(ForColorShow);
COMPONENT(ColorTest);
COMPONENT(NewColorMaker);
COMPONENT(CostumePrefabMaker);

void TransformDebugUtil::DebugBase::NameFields(Fields& f) {
    f("debug", debug);
    f("debugColor", debugColor);
}

void TransformDebugUtil::CameraDebug::NameFields(Fields& f) {
    DebugBase::NameFields(f);
    f("perspective", perspective);
    f("fieldOfView", fieldOfView);
}

void TransformDebugUtil::NameFields(Fields& f) {
    for (const auto& each : debugList) each->NameFields(f);
}

void ForColorShow::NameFields(Fields& f) {
    f("xInterval", xInterval);
    f("yInterval", yInterval);
    f("xLimit", xLimit);
    f("colorName", colorName);
    f("colorChange", colorChange);
}

void TransformDebugUtil::OnStart() {
    debugList.clear();
    debugList.push_back(std::make_unique<CameraDebug>("카메라 영역", &Object()));
    Overlay::Instance()->OnDraw.Add(this, &TransformDebugUtil::Draw);
}

void TransformDebugUtil::Draw() {
    for (const auto& each : debugList)
        if (each->debug) each->DebugProcess();
}

// The target must exist, but it may lack a Kit2dCamera; Debug then draws nothing. Registering
// `this` relies on the entry staying at one address, which the list's unique_ptr ensures.
TransformDebugUtil::CameraDebug::CameraDebug(std::string name, Ref<SceneObject> target)
    : DebugBase(std::move(name), target), cam(target->Get<Kit2dCamera>()) {
    process.Add(this, &CameraDebug::Debug);
}

void TransformDebugUtil::CameraDebug::Debug() {
    if (!cam) return;
    Overlay& overlay = *Overlay::Instance();
    overlay.matrix = {};
    overlay.color = debugColor;
    if (perspective) {
        // Half the height of the view at the far plane: 60 degrees and a far plane at 100 give
        // tan(30°) * 100, about 57.7.
        const float half =
            std::tan(fieldOfView * 0.5f * std::numbers::pi_v<float> / 180) * cam->ScreenCamera()->farClip;
        const Vector2 shape = cam->TargetResolution();
        overlay.WireBox({}, {half * 2 * shape.x / shape.y, half * 2, 1});
    } else {
        const Rect seen = cam->ScreenExtents();
        overlay.WireBox({CenterOf(seen).x, CenterOf(seen).y}, {seen.width, seen.height});
    }
}
