#pragma once
#include "ground/ui/util/GameObjectUtils.h"

/// Short functions for UI objects that may be null.
namespace UIInteractionExtensions {

/// The object's component of this type. If there is none, adds one. Returns null if the object is null.
template <class T>
Ref<T> AddMissingComponent(const Ref<SceneObject>& object) {
    return object ? GameObjectUtils::SafeGetComponent<T>(object) : nullptr;
}
inline void SetCustomActive(const Ref<SceneObject>& object, bool isActive) {
    if (object) object->SetActive(isActive);
}
/// The first object with exactly this name, at any depth and including `object`.
inline Ref<SceneObject> FindRecursively(const Ref<SceneObject>& object, std::string_view name) {
    return GameObjectUtils::FindDeep(object, name, true);
}
inline void Destory(const Ref<SceneObject>& object) { Destroy(object); }
inline void DestroyChildren(const Ref<SceneObject>& object) {
    for (const auto& child : GameObjectUtils::GetChildrenWithoutGrandchildren(object)) Destroy(child);
}

} // namespace UIInteractionExtensions
