#include "ground/ui/util/CommonUtilLayout.h"

#include "engine/Layers.h"
#include "engine/draw/Camera.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

namespace CommonUtil {

static void SetX(const Component& part, float x) {
    const Vector3 at = part.Object().LocalPosition();
    part.Object().SetLocalPosition({x, at.y, at.z});
}

static float WidthOf(const Kit2dSprite& sprite) { return std::fabs(sprite.GetBounds().Size().x); }

void SetAlignCenterFromJobLvName(Ref<Kit2dSprite> job, Ref<CustomTextMesh> level, Ref<CustomTextMesh> name,
                                 float space) {
    level->SetTextanchor(TextAnchor::MiddleCenter);
    name->SetTextanchor(TextAnchor::MiddleCenter);
    const float a = WidthOf(*job), b = level->GetTextMeshWidth(), c = name->GetTextMeshWidth();
    const float half = (a + b + c) / 2 + space;
    SetX(*job, a / 2 - half);
    SetX(*level, a - half + space + b / 2);
    SetX(*name, half - c / 2);
}

void SetAlignCenterFromLvName(Ref<CustomTextMesh> level, Ref<CustomTextMesh> name, float space) {
    level->SetTextanchor(TextAnchor::MiddleLeft);
    name->SetTextanchor(TextAnchor::MiddleRight);
    const float half = (level->GetTextMeshWidth() + space + name->GetTextMeshWidth()) / 2;
    SetX(*level, -half);
    SetX(*name, half);
}

void SetAlignCenterFromSpriteTMesh(Ref<Kit2dSprite> sprite, Ref<CustomTextMesh> text, float space) {
    if (!sprite) return;
    text->SetTextanchor(TextAnchor::MiddleRight);
    const float half = (WidthOf(*sprite) + space + text->GetTextMeshWidth()) / 2;
    SetX(*sprite, WidthOf(*sprite) / 2 - half);
    SetX(*text, half);
}

void GetStringInTextMeshMaxBound(Ref<CustomTextMesh> text, float maxWidth, std::string_view tail) {
    if (text->GetTextMeshWidth() < maxWidth) return;
    const std::string full = text->Text();
    for (size_t end = 1; end <= full.size(); end++) {
        if (end < full.size() && (full[end] & 0xC0) == 0x80) continue; // not in the middle of a UTF-8 character
        text->SetText(full.substr(0, end));
        if (text->GetTextMeshWidth() >= maxWidth) return text->SetText(full.substr(0, end).append(tail));
    }
}

float GetContentLengthVisibleAreaLengthChange(float oldContent, float newContent, float oldVisible, float newVisible,
                                              float oldValue) {
    if (newContent == oldContent) return oldValue;
    return newContent == newVisible ? 0 : (oldContent - oldVisible) * oldValue / (newContent - newVisible);
}

Bounds GetBounds(Ref<SceneObject> object) {
    Vector3 low, high;
    for (const auto& each : object->GetAllInChildren<MeshRenderer>()) {
        if (!each->mesh) continue;
        const Vector3 at = object == &each->Object() ? Vector3{} : each->Object().LocalPosition();
        const Vector3 min = each->mesh->Bounds().Min() + at, max = each->mesh->Bounds().Max() + at;
        low = {std::min(low.x, min.x), std::min(low.y, min.y), std::min(low.z, min.z)};
        high = {std::max(high.x, max.x), std::max(high.y, max.y), std::max(high.z, max.z)};
    }
    return Bounds::Between(low, high);
}

float WayOntoScreen(const SceneObject& object, float width) {
    const auto shows = [&](const auto& each) { return each->ScreenCamera()->layerMask >> object.layer & 1; };
    const auto cameras = Kit2dCamera::FromTheFront();
    const auto found = std::ranges::find_if(cameras, shows);
    if (found == cameras.end()) return 0; // the screen is dark
    (*found)->UpdateCameraMatrix();       // the camera may be zooming
    const Camera& camera = *(*found)->ScreenCamera();
    const Rect pixels = camera.PixelRect();
    const float left = camera.ScreenToWorld({pixels.x, 0}).x + width / 2 - object.Position().x;
    const float right = camera.ScreenToWorld({pixels.Right(), 0}).x - width / 2 - object.Position().x;
    return left < right ? std::clamp(0.f, left, right) : (left + right) / 2;
}

void ChangeLayersRecursively(Ref<SceneObject> object, std::string_view layerName) {
    if (const int layer = Layers::ByName(layerName); layer >= 0) object->SetLayerOfTree(layer);
}

} // namespace CommonUtil
