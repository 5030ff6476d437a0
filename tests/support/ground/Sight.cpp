#include "tests/support/ground/Sight.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/Scene.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ClipRect.h"
#include "engine/draw/Screen.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

namespace Sight {

static Ref<Kit2dCamera> CameraOf(const SceneObject& object) {
    for (const auto& each : Kit2dCamera::FromTheFront())
        if (each->ScreenCamera()->layerMask >> object.layer & 1 && !each->ScreenCamera()->target) return each;
    return nullptr;
}

Rect WholeScreen() { return {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}; }

float LayoutPixel() {
    const auto camera = Kit2dCamera::OfUI();
    return WholeScreen().height / (camera ? camera->ScreenExtents().height * PixelsPerUnit : 480);
}

Rect OnScreen(const SceneObject& object, const Rect& world) {
    const auto camera = CameraOf(object);
    if (!camera) return {};
    const ClipRect* clip = ClipRect::Of(object);
    const Rect left = clip ? Overlap(world, clip->VisibleRect()) : world;
    const Camera& lens = *camera->ScreenCamera();
    return RectBetween(lens.WorldToScreen({left.x, left.y}), lens.WorldToScreen({left.Right(), left.Top()}));
}

bool InInterface(const SceneObject& object) {
    const auto camera = CameraOf(object);
    return camera && !camera->isGameCamera;
}

Ref<SceneObject> WindowOf(const SceneObject& object) {
    const auto window = object.GetInParents<OrvaneUIControl>();
    return window ? &window->Object() : nullptr;
}

std::string PathOf(const SceneObject& object) {
    const bool top = !object.Parent() || WindowOf(object) == &object;
    return top ? object.name : PathOf(*object.Parent()) + "/" + object.name;
}

bool ReadsBefore(const Rect& a, const Rect& b) {
    const auto line = [](const Rect& r) { return -std::round(CenterOf(r).y / (12 * LayoutPixel())); };
    return std::pair(line(a), a.x) < std::pair(line(b), b.x);
}

std::vector<Text> DrawnTexts() {
    std::vector<Text> texts;
    for (const auto& mesh : Scene::FindAll<CustomTextMesh>()) {
        if (!mesh || !mesh->Enabled()) continue;
        const Rect rect = OnScreen(mesh->Object(), RectOf(mesh->DrawnBounds()));
        const auto& colors = mesh->Geometry().colors;
        if (!HasArea(rect) || std::ranges::none_of(colors, [](Color each) { return each.a > 0.05f; })) continue;
        std::string shown;
        for (const char each : mesh->ShownText())
            if (each != '\n') shown += each;
            else if (!shown.ends_with(' ')) shown += ' ';
        texts.push_back({mesh, shown, rect});
    }
    std::ranges::stable_sort(texts, ReadsBefore, &Text::rect);
    return texts;
}

std::vector<Text> SeenTexts() {
    std::vector<Text> texts = DrawnTexts();
    std::erase_if(texts, [](const Text& each) {
        const Rect seen = Overlap(each.rect, WholeScreen());
        if (!HasArea(seen)) return true;
        const SceneObject& own = each.mesh->Object();
        const auto front = Kit2dUIManager::ColliderAt(CenterOf(seen));
        const auto window = front ? WindowOf(front->Object()) : nullptr;
        return window && window != WindowOf(own) &&
               (!InInterface(own) || front->Object().Position().z < own.Position().z);
    });
    return texts;
}

Rect TouchArea(const Kit2dUIItem& item) {
    const auto box = item.Object().Get<BoxCollider>();
    return box ? OnScreen(item.Object(), box->WorldRect()) : Rect{};
}

Reach ReachOf(const Kit2dUIItem& item) {
    const SceneObject& object = item.Object();
    for (const SceneObject* each = &object; each; each = each->Parent().Get())
        if (!each->ActiveSelf()) return {{}, "is hidden: " + each->name + " is not active"};
    const auto box = object.Get<BoxCollider>();
    if (!box || !HasArea(box->WorldRect())) return {{}, "has no touch area"};
    if (!box->Enabled() || !item.Enabled()) return {{}, "is blocked"};
    if (!CameraOf(object)) return {{}, "is on a layer that no camera shows"};
    if (!HasArea(TouchArea(item))) return {{}, "is scrolled out of view"};
    const Rect area = Overlap(TouchArea(item), WholeScreen());
    if (!HasArea(area)) return {{}, "is off screen"};

    for (const float x : {0.5f, 0.3f, 0.7f, 0.1f, 0.9f, 0.02f, 0.98f})
        for (const float y : {0.5f, 0.3f, 0.7f, 0.1f, 0.9f, 0.02f, 0.98f}) {
            const Vector2 pixel{area.x + area.width * x, area.y + area.height * y};
            const auto met = Kit2dUIManager::ItemAt(pixel);
            if (met == &item || (met && item.registerPressFromChildren && met->Object().IsBelow(object)))
                return {pixel, ""};
        }
    const auto front = Kit2dUIManager::ColliderAt(CenterOf(area));
    return {{}, "is covered by " + (front ? PathOf(front->Object()) : "something")};
}

} // namespace Sight
