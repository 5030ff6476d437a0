#pragma once
#include "engine/SceneObject.h"

/// All that lives: the objects at the top of the tree, and the calls that the main loop makes to their components.
class Scene {
public:
    static const std::vector<SceneObject*>& Roots();
    /// Every object of the scene, depth first.
    static std::vector<SceneObject*> All(bool includeInactive);

    /// The first live component of a type; objects that are templates don't count.
    template <class T> static Ref<T> Find(bool includeInactive = false) {
        for (SceneObject* each : All(includeInactive))
            if (auto found = each->template Get<T>()) return found;
        return nullptr;
    }
    template <class T> static std::vector<Ref<T>> FindAll(bool includeInactive = false) {
        return SceneObject::Collect<T>(All(includeInactive));
    }
    /// By name, or by a path from the top.
    static Ref<SceneObject> Find(std::string_view path);
    static size_t RoutineCount(); // of those that components have started

    /// A scene load: destroys every object that isn't kept across scenes.
    static void Clear();

    /// An object outside the scene, for templates: its components hold fields and nothing wakes.
    static SceneObject* CreateTemplate(std::string name, SceneObject* parent = nullptr);
    /// Puts a tree made with CreateTemplate into the scene: its components wake inside this call.
    static void Enter(SceneObject& root, Ref<SceneObject> parent, bool keepWorldPlacement = false);

    // For the main loop.
    static void Call(Moment moment, bool paused = false);
    static void StepRoutines(RoutineWait::Until moment);
    static void EndFrame(); // carries out what Destroy asked for and frees what is gone
    static void EndRun();   // quit: destroys everything

private:
    friend class SceneObject;
    friend void DestroyNow(Ref<SceneObject>);
    friend void DestroyNow(Ref<Component>);
    static std::vector<SceneObject*>& Row(const SceneObject& object); // itself among its like
    static void Kill(SceneObject& object);
    static void Kill(Component& component);
};
