#include "engine/SceneObject.h"

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/VisibleRenderers.h"

#include <algorithm>

SceneObject::~SceneObject() {
    for (Component* each : components) delete each;
}

Ref<SceneObject> SceneObject::Child(int index) const {
    return index >= 0 && index < ChildCount() ? children[static_cast<size_t>(index)] : nullptr;
}

void SceneObject::SetChildIndex(int index) {
    if (!parent) return;
    auto& row = parent->children;
    row.erase(std::find(row.begin(), row.end(), this));
    row.insert(row.begin() + std::clamp<std::ptrdiff_t>(index, 0, std::ssize(row)), this);
}

Ref<SceneObject> SceneObject::Root() const {
    const SceneObject* top = this;
    while (top->parent) top = top->parent;
    return const_cast<SceneObject*>(top);
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    for (const SceneObject* each = this; each; each = each->parent)
        if (each == &other) return true;
    return false;
}

Ref<SceneObject> SceneObject::Find(std::string_view path) const {
    const size_t end = path.find('/');
    const std::string_view first = path.substr(0, end);
    for (SceneObject* child : children) {
        if (child->name != first) continue;
        if (end == path.npos) return child;
        if (auto found = child->Find(path.substr(end + 1))) return found;
    }
    return nullptr;
}

std::vector<SceneObject*> SceneObject::Tree(bool includeInactive) const {
    std::vector<SceneObject*> all{const_cast<SceneObject*>(this)};
    const auto collect = [&](const auto& self, const SceneObject& object) -> void {
        for (SceneObject* child : object.children) {
            if (!includeInactive && !(child->inScene ? child->active : child->activeSelf)) continue;
            all.push_back(child);
            self(self, *child);
        }
    };
    collect(collect, *this);
    return all;
}

void SceneObject::SetLayerOfTree(int newLayer) {
    for (SceneObject* each : Tree(true)) each->layer = newLayer;
}

// Position, rotation and scale. The matrix is only calculated when needed; if an object's matrix is outdated, so are
// those of all objects below it.

void SceneObject::Moved() {
    if (matrixOld) return;
    matrixOld = true;
    for (Component* each : components)
        if (auto* renderer = dynamic_cast<MeshRenderer*>(each)) VisibleRenderers::Changed(renderer);
    for (SceneObject* child : children) child->Moved();
}

void SceneObject::SetLocalPosition(Vector3 position) {
    localPosition = position;
    Moved();
}
void SceneObject::SetLocalRotation(const Quaternion& rotation) {
    localRotation = rotation;
    Moved();
}
void SceneObject::SetLocalScale(Vector3 scale) {
    localScale = scale;
    Moved();
}

const Matrix4& SceneObject::Matrix() const {
    if (matrixOld) {
        const Matrix4 local = Matrix4::Placement(localPosition, localRotation, localScale);
        matrix = parent ? parent->Matrix() * local : local;
        matrixOld = false;
    }
    return matrix;
}

Vector3 SceneObject::Position() const {
    const Matrix4& m = Matrix();
    return {m[0][3], m[1][3], m[2][3]};
}

/// Converts a rotation for a parent that is mirrored by a negative scale.
static Quaternion Mirrored(const Quaternion& q, Vector3 scale) {
    const float x = scale.x < 0 ? -1.f : 1.f, y = scale.y < 0 ? -1.f : 1.f, z = scale.z < 0 ? -1.f : 1.f;
    return {q.x * y * z, q.y * x * z, q.z * x * y, q.w};
}

Quaternion SceneObject::Rotation() const {
    return parent ? parent->Rotation() * Mirrored(localRotation, parent->WorldScale()) : localRotation;
}

Vector3 SceneObject::WorldScale() const { return parent ? Scale(parent->WorldScale(), localScale) : localScale; }

void SceneObject::SetPosition(Vector3 position) {
    SetLocalPosition(parent ? parent->Matrix().Inverse().Point(position) : position);
}

void SceneObject::SetRotation(const Quaternion& rotation) {
    SetLocalRotation(parent ? Mirrored(parent->Rotation().Inverse() * rotation, parent->WorldScale()) : rotation);
}

void SceneObject::SetParent(Ref<SceneObject> newParent, bool keepWorldPlacement) {
    SceneObject* next = newParent.Get();
    if (next == parent) return;
    if (dying || (next && (next->dying || next->IsBelow(*this) || next->inScene != inScene)))
        return PlatformLog::Error("can't move " + name + " below " + (next ? next->name : "the top"));
    const Vector3 position = Position(), scale = WorldScale();
    const Quaternion rotation = Rotation();

    std::erase(Scene::Row(*this), this);
    parent = next;
    Scene::Row(*this).push_back(this);
    matrixOld = false;
    Moved();
    if (keepWorldPlacement) {
        SetPosition(position);
        SetRotation(rotation);
        const Vector3 above = parent ? parent->WorldScale() : Vector3{1, 1, 1};
        const auto over = [](float a, float b) { return b == 0 ? 0 : a / b; };
        SetLocalScale({over(scale.x, above.x), over(scale.y, above.y), over(scale.z, above.z)});
    }
    Refresh();
}
