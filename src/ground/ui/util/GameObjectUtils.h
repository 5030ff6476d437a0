#pragma once
#include "engine/SceneObject.h"
#include "ground/core/Debugs.h"

class BoxCollider;
class Camera;
class Kit2dSpriteFromTexture;
class RenderTexture;

/// Short functions for scene objects. Instead of an object you can always pass one of its components.
namespace GameObjectUtils {

struct Self : Ref<SceneObject> {
    Self(SceneObject* object) : Ref(object) {}
    Self(Component* component) : Ref(component ? &component->Object() : nullptr) {}
    template <class T>
    Self(const Ref<T>& ref) : Self(ref.Get()) {}
};

// Components.

template <class T>
bool HasComponent(Self self) {
    return static_cast<bool>(self->Get<T>());
}
/// The object's component of this type. If there is none, adds one.
template <class T>
Ref<T> SafeGetComponent(Self self) {
    const auto found = self->Get<T>();
    return found ? found : self->Add<T>();
}
/// The component of a child with this name, or at this path of names.
template <class T>
Ref<T> FindComponent(Self self, std::string_view name) {
    const auto object = self->Find(name);
    return object ? object->template Get<T>() : nullptr;
}
template <class T>
std::vector<Ref<T>> GetComponentsInChildrenWithoutSelf(Self self, bool includeInactive) {
    auto found = self->GetAllInChildren<T>(includeInactive);
    std::erase_if(found, [&](const Ref<T>& each) { return &each->Object() == self.Get(); });
    return found;
}
template <class T>
void RemoveComponent(Self self) {
    Destroy(self->Get<T>());
}
template <class T>
void RemoveComponents(Self self) {
    for (const auto& each : self->GetAll<T>()) Destroy(each);
}
template <class T>
void RemoveComponentImmediate(Self self) {
    DestroyNow(self->Get<T>());
}

// Object tree.

void SetActive(Self self, bool isActive); // ignores null
void SetParent(Self self, Self parent);   // keeps its world position
bool HasChild(Self self);
bool HasParent(Self self);
Ref<SceneObject> GetChild(Self self, int index);
Ref<SceneObject> GetParent(Self self);
Ref<SceneObject> GetRoot(Self self);
std::string GetPath(Self self); // the names from the root to this object: "Root/Window/Button"

std::vector<Ref<SceneObject>> GetChildren(Self self, bool includeInactive); // at any depth, parents first
std::vector<Ref<SceneObject>> GetChildrenWithoutGrandchildren(Self self);

/// The child with this name, or the object at this path of names.
Ref<SceneObject> Find(Self self, std::string_view name);
inline Ref<SceneObject> FindGameObject(Self self, std::string_view name) { return Find(self, name); }
/// The first object with exactly this name, at any depth and including `self`.
Ref<SceneObject> FindDeep(Self self, std::string_view name, bool includeInactive);

// These ignore an unknown layer name.
void SetLayer(Self self, std::string_view layerName); // its children keep their layers
void SetLayerRecursively(Self self, std::string_view layerName);
void SetLayerRecursively(Self self, int layer);

// Placement.

void SetLocalPosition(Self target, float x, float y, float z);
void SetLocalPositionX(Self target, float x);
void SetLocalPositionY(Self target, float y);
void SetLocalPositionZ(Self target, float z);
void SetLocalPositionXY(Self target, float x, float y);
void SetWorldPosition(Self target, float x, float y, float z);
void SetWorldPositionX(Self target, float x);
void SetWorldPositionY(Self target, float y);
void SetWorldPositionZ(Self target, float z);
void SetWorldPositionXY(Self target, float x, float y);
void SetSize(Ref<BoxCollider> target, float x, float y, float z);

inline constexpr float UIUnits = 7.5f; // UI pixels per world unit
inline float ToUIMeter(float x) { return x * UIUnits; }
inline float ToPlatformMeter(float x) { return x / UIUnits; }

// Model previews.

/// Makes a camera draw into a texture that a sprite shows. If `texture` is null, uses a new one of 512 x 512. The
/// sprite and the camera are optional.
void Init(std::shared_ptr<RenderTexture> texture, Ref<Kit2dSpriteFromTexture> sprite, Ref<Camera> camera);
void Release(std::shared_ptr<RenderTexture>& texture, Ref<Kit2dSpriteFromTexture> sprite, Ref<Camera> camera);

// Maps.

/// Adds a pair. If the key exists already, keeps its value and logs an error.
template <class Map>
void SafetyAdd(Map& map, const typename Map::key_type& key, typename Map::mapped_type value) {
    if (!map.emplace(key, std::move(value)).second) Debugs::LogError("The key already exists");
}
template <class Map>
typename Map::mapped_type SafetyGet(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type{} : found->second;
}

} // namespace GameObjectUtils
