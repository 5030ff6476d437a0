#pragma once
#include "ground/ui/util/GameObjectUtils.h"

/// Shorthands for parts of the interface that may be absent.
namespace UIInteractionExtensions {

/// Its component of this type, a new one if it has none; absent if the object is.
template <class T>
Ref<T> AddMissingComponent(const Ref<SceneObject>& object) {
    return object ? GameObjectUtils::SafeGetComponent<T>(object) : nullptr;
}
inline void SetCustomActive(const Ref<SceneObject>& object, bool isActive) {
    if (object) object->SetActive(isActive);
}
/// The first one with exactly this name, itself included, at any depth.
inline Ref<SceneObject> FindRecursively(const Ref<SceneObject>& object, std::string_view name) {
    return GameObjectUtils::FindDeep(object, name, true);
}
inline void Destory(const Ref<SceneObject>& object) { Destroy(object); }
inline void DestroyChildren(const Ref<SceneObject>& object) {
    for (const auto& child : GameObjectUtils::GetChildrenWithoutGrandchildren(object)) Destroy(child);
}

} // namespace UIInteractionExtensions
