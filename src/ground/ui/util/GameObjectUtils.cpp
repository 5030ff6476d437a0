#include "ground/ui/util/GameObjectUtils.h"

#include "engine/BoxCollider.h"
#include "engine/Layers.h"
#include "engine/draw/Camera.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"

namespace GameObjectUtils {

// Object tree.

void SetActive(Self self, bool isActive) {
    if (self && self->ActiveSelf() != isActive) self->SetActive(isActive);
}
void SetParent(Self self, Self parent) { self->SetParent(&*parent); }
bool HasChild(Self self) { return self->ChildCount() > 0; }
bool HasParent(Self self) { return static_cast<bool>(self->Parent()); }
Ref<SceneObject> GetChild(Self self, int index) { return self->Child(index); }
Ref<SceneObject> GetParent(Self self) { return self->Parent(); }
Ref<SceneObject> GetRoot(Self self) { return self->Root(); }

std::string GetPath(Self self) {
    std::string path = self->name;
    for (auto above = self->Parent(); above; above = above->Parent()) path = above->name + "/" + path;
    return path;
}

std::vector<Ref<SceneObject>> GetChildren(Self self, bool includeInactive) {
    const auto tree = self->Tree(includeInactive);
    return {tree.begin() + 1, tree.end()};
}
std::vector<Ref<SceneObject>> GetChildrenWithoutGrandchildren(Self self) {
    std::vector<Ref<SceneObject>> children;
    for (int i = 0; i < self->ChildCount(); i++) children.push_back(self->Child(i));
    return children;
}

Ref<SceneObject> Find(Self self, std::string_view name) { return self->Find(name); }
Ref<SceneObject> FindDeep(Self self, std::string_view name, bool includeInactive) {
    for (SceneObject* each : self->Tree(includeInactive))
        if (each->name == name) return each;
    return nullptr;
}

void SetLayer(Self self, std::string_view layerName) {
    if (const int layer = Layers::ByName(layerName); layer >= 0) self->layer = layer;
}
void SetLayerRecursively(Self self, std::string_view layerName) {
    if (const int layer = Layers::ByName(layerName); layer >= 0) self->SetLayerOfTree(layer);
}
void SetLayerRecursively(Self self, int layer) { self->SetLayerOfTree(layer); }

// Placement.

void SetLocalPosition(Self target, float x, float y, float z) { target->SetLocalPosition({x, y, z}); }
void SetLocalPositionXY(Self target, float x, float y) { SetLocalPosition(target, x, y, target->LocalPosition().z); }
void SetLocalPositionX(Self target, float x) { SetLocalPositionXY(target, x, target->LocalPosition().y); }
void SetLocalPositionY(Self target, float y) { SetLocalPositionXY(target, target->LocalPosition().x, y); }
void SetLocalPositionZ(Self target, float z) {
    const Vector3 place = target->LocalPosition();
    SetLocalPosition(target, place.x, place.y, z);
}

void SetWorldPosition(Self target, float x, float y, float z) { target->SetPosition({x, y, z}); }
void SetWorldPositionXY(Self target, float x, float y) { SetWorldPosition(target, x, y, target->Position().z); }
void SetWorldPositionX(Self target, float x) { SetWorldPositionXY(target, x, target->Position().y); }
void SetWorldPositionY(Self target, float y) { SetWorldPositionXY(target, target->Position().x, y); }
void SetWorldPositionZ(Self target, float z) {
    const Vector3 place = target->Position();
    SetWorldPosition(target, place.x, place.y, z);
}

void SetSize(Ref<BoxCollider> target, float x, float y, float z) { target->size = {x, y, z}; }

// Model previews.

void Init(std::shared_ptr<RenderTexture> texture, Ref<Kit2dSpriteFromTexture> sprite, Ref<Camera> camera) {
    if (!texture) texture = RenderTexture::Temporary(512, 512);
    if (camera) camera->target = texture;
    if (sprite) sprite->Create({UIUnits}, texture, SpriteAnchor::MiddleCenter);
}

void Release(std::shared_ptr<RenderTexture>& texture, Ref<Kit2dSpriteFromTexture> sprite, Ref<Camera> camera) {
    if (camera) camera->target = nullptr;
    if (sprite) sprite->texture = nullptr;
    texture = nullptr; // the last owner's release makes it available for others
}

} // namespace GameObjectUtils
