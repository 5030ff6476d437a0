#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// A thing in the scene: a place in the tree, a placement in space, and components that do the rest. Its placement is
/// its own, not a component: where a "transform" is asked for, the object serves.
class SceneObject : public Mortal {
public:
    /// A new active object at the end of the parent's children (or at the top), placed at the parent's origin.
    static Ref<SceneObject> Create(std::string name, Ref<SceneObject> parent = nullptr);

    std::string name;
    int layer = 0;

    // Components, in the order of their addition.
    template <class T> Ref<T> Add() { return static_cast<T*>(Add(TypeOf<T>())); }
    Component* Add(const ComponentType& type);
    template <class T> Ref<T> Get() const {
        for (Component* each : components)
            if (T* found = Cast<T>(each)) return found;
        return nullptr;
    }
    template <class T> std::vector<Ref<T>> GetAll() const { return Collect<T>({const_cast<SceneObject*>(this)}); }
    /// On this object or, depth first, below it.
    template <class T> Ref<T> GetInChildren(bool includeInactive = false) const {
        for (SceneObject* each : Tree(includeInactive))
            if (auto found = each->Get<T>()) return found;
        return nullptr;
    }
    template <class T> std::vector<Ref<T>> GetAllInChildren(bool includeInactive = false) const {
        return Collect<T>(Tree(includeInactive));
    }
    /// On this object or the nearest one above it.
    template <class T> Ref<T> GetInParents() const {
        for (const SceneObject* each = this; each; each = each->parent)
            if (auto found = each->Get<T>()) return found;
        return nullptr;
    }
    const std::vector<Component*>& Components() const { return components; }

    // The tree.
    Ref<SceneObject> Parent() const { return parent; }
    /// Becomes the last child. It keeps its placement in the world, or its local one.
    void SetParent(Ref<SceneObject> newParent, bool keepWorldPlacement = true);
    int ChildCount() const { return static_cast<int>(children.size()); }
    Ref<SceneObject> Child(int index) const; // absent outside the range
    void SetChildIndex(int index);
    Ref<SceneObject> Root() const;
    bool IsBelow(const SceneObject& other) const; // true for itself
    /// A child's name, or names from child to child with "/" between.
    Ref<SceneObject> Find(std::string_view path) const;
    /// This object and all below it, depth first, parents before their children.
    std::vector<SceneObject*> Tree(bool includeInactive) const;

    // Activity.
    bool ActiveSelf() const { return activeSelf; }
    bool ActiveInScene() const { return active; } // its own and every parent's flag
    void SetActive(bool on);
    void SetLayerOfTree(int newLayer);
    void KeepAcrossScenes() { keep = true; }

    // Placement. A negative scale mirrors.
    Vector3 LocalPosition() const { return localPosition; }
    Quaternion LocalRotation() const { return localRotation; }
    Vector3 LocalScale() const { return localScale; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalScale(Vector3 scale);
    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 WorldScale() const; // exact while no parent is both turned and unevenly scaled
    void SetPosition(Vector3 position);
    void SetRotation(const Quaternion& rotation);
    const Matrix4& Matrix() const; // from its own space to the world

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

/// Destroys an object with all below it, or one component, at the end of the frame (or of the frame in which that many
/// seconds of game time have passed). Absent ones are passed over.
void Destroy(Ref<SceneObject> object, float afterSeconds = 0);
void Destroy(Ref<Component> component, float afterSeconds = 0);
/// The same at once: every Ref to it is absent when this returns. Its memory stays until the frame ends, so that a
/// component may destroy itself.
void DestroyNow(Ref<SceneObject> object);
void DestroyNow(Ref<Component> component);
