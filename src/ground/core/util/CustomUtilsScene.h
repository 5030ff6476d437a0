#pragma once
#include "engine/SceneObject.h"

#include <functional>

class Animation;
class BoxCollider;
class Font;
class Material;
class Shader;

/// Finding, placing and dressing scene objects. Placements are local ones.
namespace CustomUtils {

// The first one, depth first from the root itself, active or not.
Ref<SceneObject> FindChildByName(const Ref<SceneObject>& root, std::string_view childName);
Ref<BoxCollider> FindColliderAtChild(const Ref<SceneObject>& root);

// These give what they placed, and pass over what is absent.
Ref<SceneObject> ResetTransform(Ref<SceneObject> target, Vector3 position, const Quaternion& rotation, Vector3 scale);
inline void ResetTransformValues(Ref<SceneObject> node) { ResetTransform(node, {}, {}, {1, 1, 1}); }
Ref<SceneObject> CreateChildObject(Ref<SceneObject> original, Ref<SceneObject> parent, Vector3 position = {},
                                   const Quaternion& rotation = {}, Vector3 scale = {1, 1, 1});
Ref<SceneObject> SetChildTransform(Ref<SceneObject> child, Ref<SceneObject> parent, Vector3 position = {},
                                   const Quaternion& rotation = {}, Vector3 scale = {1, 1, 1});
/// Below the root itself if no node has the name.
Ref<SceneObject> CreateChildObjectAtName(Ref<SceneObject> original, Ref<SceneObject> root,
                                         std::string_view findTransformName, Vector3 position = {},
                                         const Quaternion& rotation = {}, Vector3 scale = {1, 1, 1});
/// To the top of the scene if no node has the name.
Ref<SceneObject> SetChildTransform(Ref<SceneObject> child, Ref<SceneObject> root, std::string_view findTransformName,
                                   Vector3 position = {}, const Quaternion& rotation = {}, Vector3 scale = {1, 1, 1});

void SetLayerRecursively(std::string_view layerName, const Ref<SceneObject>& root);
void SetLayerRecursively(int layer, const Ref<SceneObject>& root);

/// Of all renderers at and below an object, flat ones and models.
std::vector<std::shared_ptr<Material>> OwnMaterialsBelow(const Ref<SceneObject>& root, bool includeInactive);
/// For the own materials of all renderers below, active or not. Without a shader each material's is looked up again by
/// its name, and the callback runs only if forced.
void SetShader(const Ref<SceneObject>& root, const Shader* shader,
               const std::function<void(Material&)>& setMaterialValues = {}, bool forceAction = false);
// For the active renderers below.
void ChangeOutlineThickness(const Ref<SceneObject>& characterModel, float thickness);
void ChangeOutlineColor(const Ref<SceneObject>& characterModel, Color color);

/// The advance of a character that the font has drawn at that size, else -1.
int GetGlyphWidth(const Font& font, char32_t character, int size);

/// From the clip's start, or backwards from its end.
void Play(const Ref<Animation>& animation, std::string_view clipName, bool isReverse);

/// The edges as debug lines, a little in front of the scene.
void DrawRect(Rect rect, Color color, float duration);

/// Ends, and calls back, once the sound source is gone or silent.
template <class AudioSource>
Routine CompletePlaying(Ref<AudioSource> source, std::function<void()> complete) {
    while (source && source->IsPlaying()) co_yield nullptr;
    if (complete) complete();
}

} // namespace CustomUtils
