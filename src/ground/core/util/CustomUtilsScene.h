#pragma once
#include "engine/SceneObject.h"

#include <functional>

class Animation;
class BoxCollider;
class Font;
class Material;
class Shader;

/// Helpers to find and place scene objects, and to change how they look. Positions, rotations and scales are local.
namespace CustomUtils {

// These return the first match of a depth-first search that starts at the root and includes inactive objects.
Ref<SceneObject> FindChildByName(const Ref<SceneObject>& root, std::string_view childName);
Ref<BoxCollider> FindColliderAtChild(const Ref<SceneObject>& root);

// These return the object that they placed, and ignore null.
Ref<SceneObject> ResetTransform(Ref<SceneObject> target, Vector3 position, const Quaternion& rotation, Vector3 scale);
inline void ResetTransformValues(Ref<SceneObject> node) { ResetTransform(node, {}, {}, {1, 1, 1}); }
Ref<SceneObject> CreateChildObject(Ref<SceneObject> original, Ref<SceneObject> parent, Vector3 position = {},
                                   const Quaternion& rotation = {}, Vector3 scale = {1, 1, 1});
Ref<SceneObject> SetChildTransform(Ref<SceneObject> child, Ref<SceneObject> parent, Vector3 position = {},
                                   const Quaternion& rotation = {}, Vector3 scale = {1, 1, 1});
/// If no node has the name, the new object becomes a child of the root.
Ref<SceneObject> CreateChildObjectAtName(Ref<SceneObject> original, Ref<SceneObject> root,
                                         std::string_view findTransformName, Vector3 position = {},
                                         const Quaternion& rotation = {}, Vector3 scale = {1, 1, 1});
/// If no node has the name, the child moves to the top level of the scene.
Ref<SceneObject> SetChildTransform(Ref<SceneObject> child, Ref<SceneObject> root, std::string_view findTransformName,
                                   Vector3 position = {}, const Quaternion& rotation = {}, Vector3 scale = {1, 1, 1});

void SetLayerRecursively(std::string_view layerName, const Ref<SceneObject>& root);
void SetLayerRecursively(int layer, const Ref<SceneObject>& root);

/// The renderers' own materials (not those that they share), for all flat meshes and models on and below an object.
std::vector<std::shared_ptr<Material>> OwnMaterialsBelow(const Ref<SceneObject>& root, bool includeInactive);
/// Sets the shader of all renderers' own materials, also of inactive ones. If `shader` is null, each material's shader
/// is looked up again by name, and the callback runs only with forceAction.
void SetShader(const Ref<SceneObject>& root, const Shader* shader,
               const std::function<void(Material&)>& setMaterialValues = {}, bool forceAction = false);
// These affect active renderers only.
void ChangeOutlineThickness(const Ref<SceneObject>& characterModel, float thickness);
void ChangeOutlineColor(const Ref<SceneObject>& characterModel, Color color);

/// The advance width of a character, or -1 if the font hasn't drawn it at that size.
int GetGlyphWidth(const Font& font, char32_t character, int size);

/// Plays a clip from its start, or backwards from its end.
void Play(const Ref<Animation>& animation, std::string_view clipName, bool isReverse);

/// Draws the edges as debug lines, a little in front of the scene.
void DrawRect(Rect rect, Color color, float duration);

/// Waits until the sound has stopped or its source is gone, then calls `complete`.
template <class AudioSource>
Routine CompletePlaying(Ref<AudioSource> source, std::function<void()> complete) {
    while (source && source->IsPlaying()) co_yield nullptr;
    if (complete) complete();
}

} // namespace CustomUtils
