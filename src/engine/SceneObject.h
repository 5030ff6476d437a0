#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// An object in the scene: it has a parent and children, a position, rotation and scale, and components that do the
/// rest. There is no separate "transform" component.
class SceneObject : public Mortal {
public:
    /// Creates an active object at the parent's position, as its last child. Without a parent it is at the top of the
    /// tree.
    static Ref<SceneObject> Create(std::string name, Ref<SceneObject> parent = nullptr);

    std::string name;
    int layer = 0;

    // Components, in the order they were added.
    template <class T> Ref<T> Add() { return static_cast<T*>(Add(TypeOf<T>())); }
    Component* Add(const ComponentType& type);
    template <class T> Ref<T> Get() const {
        for (Component* each : components)
            if (T* found = Cast<T>(each)) return found;
        return nullptr;
    }
    template <class T> std::vector<Ref<T>> GetAll() const { return Collect<T>({const_cast<SceneObject*>(this)}); }
    /// Searches this object and then, depth first, all objects below it.
    template <class T> Ref<T> GetInChildren(bool includeInactive = false) const {
        for (SceneObject* each : Tree(includeInactive))
            if (auto found = each->Get<T>()) return found;
        return nullptr;
    }
    template <class T> std::vector<Ref<T>> GetAllInChildren(bool includeInactive = false) const {
        return Collect<T>(Tree(includeInactive));
    }
    /// Searches this object and then its parents, the nearest first.
    template <class T> Ref<T> GetInParents() const {
        for (const SceneObject* each = this; each; each = each->parent)
            if (auto found = each->Get<T>()) return found;
        return nullptr;
    }
    const std::vector<Component*>& Components() const { return components; }

    // The tree.
    Ref<SceneObject> Parent() const { return parent; }
    /// Makes it the last child of another object. It keeps either its world or its local position, rotation and scale.
    void SetParent(Ref<SceneObject> newParent, bool keepWorldPlacement = true);
    int ChildCount() const { return static_cast<int>(children.size()); }
    Ref<SceneObject> Child(int index) const; // null if out of range
    void SetChildIndex(int index);
    Ref<SceneObject> Root() const;
    bool IsBelow(const SceneObject& other) const; // also true for the object itself
    /// Finds a child by name, or an object further below by a path such as "Panel/Close".
    Ref<SceneObject> Find(std::string_view path) const;
    /// This object and all objects below it, depth first, parents before their children.
    std::vector<SceneObject*> Tree(bool includeInactive) const;

    // Activity.
    bool ActiveSelf() const { return activeSelf; }
    bool ActiveInScene() const { return active; } // whether this object and all its parents are active
    void SetActive(bool on);
    void SetLayerOfTree(int newLayer);
    void KeepAcrossScenes() { keep = true; }

    // Position, rotation and scale. A negative scale mirrors.
    Vector3 LocalPosition() const { return localPosition; }
    Quaternion LocalRotation() const { return localRotation; }
    Vector3 LocalScale() const { return localScale; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalScale(Vector3 scale);
    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 WorldScale() const; // exact unless a parent is both rotated and scaled unevenly
    void SetPosition(Vector3 position);
    void SetRotation(const Quaternion& rotation);
    const Matrix4& Matrix() const; // from local to world space

    ~SceneObject();

private:
    friend class Scene;
    friend class Component;
    explicit SceneObject(std::string name) : name(std::move(name)) {}
    template <class T> static T* Cast(Component* component) {
        if constexpr (std::is_same_v<T, Component>) return component;
        else return dynamic_cast<T*>(component);
    }
    template <class T> static std::vector<Ref<T>> Collect(const std::vector<SceneObject*>& objects) {
        std::vector<Ref<T>> found;
        for (SceneObject* object : objects)
            for (Component* each : object->components)
                if (T* match = Cast<T>(each)) found.push_back(match);
        return found;
    }
    void Moved();
    void Refresh();
    void Activate(bool on);
    void MarkActive(bool on, std::vector<Ref<Component>>& concerned);

    SceneObject* parent = nullptr;
    std::vector<SceneObject*> children;
    std::vector<Component*> components;
    bool activeSelf = true, active = false, inScene = false, keep = false, dying = false;
    Vector3 localPosition, localScale{1, 1, 1};
    Quaternion localRotation;
    mutable Matrix4 matrix;
    mutable bool matrixOld = true;
};

/// Destroys an object and all objects below it, or one component, at the end of the frame or after this many seconds of
/// game time. Does nothing if it is null.
void Destroy(Ref<SceneObject> object, float afterSeconds = 0);
void Destroy(Ref<Component> component, float afterSeconds = 0);
/// Like Destroy, but immediately: every Ref to it is null when this returns. Its memory is only freed at the end of the
/// frame, so a component may destroy itself.
void DestroyNow(Ref<SceneObject> object);
void DestroyNow(Ref<Component> component);
