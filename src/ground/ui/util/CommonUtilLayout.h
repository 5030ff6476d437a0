#pragma once
#include "engine/Lerp.h"
#include "engine/SceneObject.h"
#include "ground/core/util/CustomUtilsNumbers.h"

class CustomTextMesh;
class Kit2dSprite;

namespace CommonUtil {

// Side by side, centred on x = 0; only x changes.
void SetAlignCenterFromJobLvName(Ref<Kit2dSprite> job, Ref<CustomTextMesh> level, Ref<CustomTextMesh> name,
                                 float space);
void SetAlignCenterFromLvName(Ref<CustomTextMesh> level, Ref<CustomTextMesh> name, float space);
void SetAlignCenterFromSpriteTMesh(Ref<Kit2dSprite> sprite, Ref<CustomTextMesh> text, float space);

/// Cuts the text at the first character that reaches the width, and adds the tail.
void GetStringInTextMeshMaxBound(Ref<CustomTextMesh> text, float maxWidth, std::string_view tail);

/// The scroll value that keeps the scrolled distance when the content's length changes.
float GetContentLengthVisibleAreaLengthChange(float oldContent, float newContent, float oldVisible, float newVisible,
                                              float oldValue);

/// About its origin, its mesh, and the meshes of its active descendants, each at its own local position.
Bounds GetBounds(Ref<SceneObject> object);
/// How far along x a thing that wide has to move in the world, so that all of it is on the screen.
float WayOntoScreen(const SceneObject& object, float width);
void ChangeLayersRecursively(Ref<SceneObject> object, std::string_view layerName);

constexpr Vector3 LerpVecter3(Vector3 from, Vector3 to, float t) { return Lerp(from, to, t); }
constexpr Vector3 SmoothStep(Vector3 from, Vector3 to, float t) {
    t = Clamp01(t);
    return Lerp(from, to, t * t * (3 - 2 * t));
}
using CustomUtils::SqrDistance;

} // namespace CommonUtil
