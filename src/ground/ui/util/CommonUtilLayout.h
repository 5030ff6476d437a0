#pragma once
#include "engine/Lerp.h"
#include "engine/SceneObject.h"
#include "ground/core/util/CustomUtilsNumbers.h"

class CustomTextMesh;
class Kit2dSprite;

namespace CommonUtil {

// Place the parts next to each other, centred on x = 0. They change only x.
void SetAlignCenterFromJobLvName(Ref<Kit2dSprite> job, Ref<CustomTextMesh> level, Ref<CustomTextMesh> name,
                                 float space);
void SetAlignCenterFromLvName(Ref<CustomTextMesh> level, Ref<CustomTextMesh> name, float space);
void SetAlignCenterFromSpriteTMesh(Ref<Kit2dSprite> sprite, Ref<CustomTextMesh> text, float space);

/// Truncates the text at the first character that reaches the width, and adds the tail.
void GetStringInTextMeshMaxBound(Ref<CustomTextMesh> text, float maxWidth, std::string_view tail);

/// Returns the scroll value that keeps the scrolled distance when the length of the content changes.
float GetContentLengthVisibleAreaLengthChange(float oldContent, float newContent, float oldVisible, float newVisible,
                                              float oldValue);

/// The bounds of the object's mesh and of its active descendants' meshes, relative to its origin, with each mesh at its
/// own local position.
Bounds GetBounds(Ref<SceneObject> object);
/// How far an object of this width must move along x in world space to be completely on the screen.
float WayOntoScreen(const SceneObject& object, float width);
void ChangeLayersRecursively(Ref<SceneObject> object, std::string_view layerName);

constexpr Vector3 LerpVecter3(Vector3 from, Vector3 to, float t) { return Lerp(from, to, t); }
constexpr Vector3 SmoothStep(Vector3 from, Vector3 to, float t) {
    t = Clamp01(t);
    return Lerp(from, to, t * t * (3 - 2 * t));
}
using CustomUtils::SqrDistance;

} // namespace CommonUtil
