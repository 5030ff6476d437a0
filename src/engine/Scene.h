#pragma once
#include "engine/SceneObject.h"

/// All objects of the game, as a tree, and the calls that the main loop makes to their components.
class Scene {
public:
    static const std::vector<SceneObject*>& Roots();
    /// All objects of the scene, depth first.
    static std::vector<SceneObject*> All(bool includeInactive);

    /// Finds the first component of a type. Templates aren't searched.
    template <class T> static Ref<T> Find(bool includeInactive = false) {
        for (SceneObject* each : All(includeInactive))
            if (auto found = each->template Get<T>()) return found;
        return nullptr;
    }
    template <class T> static std::vector<Ref<T>> FindAll(bool includeInactive = false) {
        return SceneObject::Collect<T>(All(includeInactive));
    }
    /// Finds an active object by its name, or any object by its path from the top.
    static Ref<SceneObject> Find(std::string_view path);
    static size_t RoutineCount(); // routines started by components

    /// Call when the next scene is loaded: destroys every object that isn't kept across scenes.
    static void Clear();

    /// Creates an object outside the scene, for a template: its components only store fields, and none of their methods
    /// are called.
    static SceneObject* CreateTemplate(std::string name, SceneObject* parent = nullptr);
    /// Moves a tree made with CreateTemplate into the scene. Its components get their OnWake inside this call.
    static void Enter(SceneObject& root, Ref<SceneObject> parent, bool keepWorldPlacement = false);

    // For the main loop.
    static void Call(Moment moment, bool paused = false);
    static void StepRoutines(RoutineWait::Until moment);
    static void EndFrame(); // destroys what was passed to Destroy, and frees destroyed objects
    static void EndRun();   // the app quits: destroys everything

private:
    friend class SceneObject;
    friend void DestroyNow(Ref<SceneObject>);
    friend void DestroyNow(Ref<Component>);
    static std::vector<SceneObject*>& Row(const SceneObject& object); // the list of siblings that contains the object
    static void Kill(SceneObject& object);
    static void Kill(Component& component);
};
