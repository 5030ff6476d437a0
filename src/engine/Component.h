#pragma once
#include "engine/Ref.h"
#include "engine/Routine.h"

#include <string>
#include <type_traits>

class Fields;
class SceneObject;
struct ComponentType;

/// What a scene object does. Derive, override the moments you need (as public members), and add it with
/// SceneObject::Add<T>(). An exception that leaves one of these calls is logged and ends there.
class Component : public Mortal {
public:
    virtual ~Component() = default;

    /// Names the fields that templates hold; copies take them over. Call the base's first.
    ///     void FollowObject::NameFields(Fields& f) { f("followTarget", followTarget); f("offset", offset); }
    virtual void NameFields(Fields&) {}

    // The moments of its life, in order.
    virtual void OnWake() {}       // inside the addition or copying, once its object is active; the object can be used
    virtual void OnEnable() {}     // each time it becomes active and enabled
    virtual void OnStart() {}      // once, before its first frame: what was set after the addition counts
    virtual void OnFixedStep() {}  // each fixed step of the physics clock
    virtual void OnFrame() {}      // each frame
    virtual void OnAfterFrame() {} // each frame, after every OnFrame: routines, timer jobs, changed texts
    virtual void OnLateFrame() {}  // each frame, last before drawing
    virtual void OnDisable() {}
    virtual void OnDestroy() {}   // if it ever woke; it and its object can still be used
    virtual void OnPause(bool) {} // the app goes to the background, or comes back
    virtual void OnQuit() {}

    SceneObject& Object() const { return *object; }
    /// Its own switch; it gets its calls while this is on and its object is active.
    bool Enabled() const { return enabled; }
    void SetEnabled(bool on);
    bool ActiveAndEnabled() const { return live; }
    const ComponentType& Type() const { return *type; }

    /// Steps a routine from the next statement on, at once and then each frame, until it or this component's object
    /// ends or is deactivated. What it returns can be yielded to wait for the routine's end.
    Yield StartRoutine(Routine routine);
    void StopRoutine(const Routine& routine);
    void StopAllRoutines();

private:
    friend class SceneObject;
    friend class Scene;
    friend struct Hooks;
    friend struct TemplateFields;
    SceneObject* object = nullptr;
    const ComponentType* type = nullptr;
    bool enabled = true, live = false, woke = false, started = false, dying = false, mayHaveRoutines = false;
    int hookPlace[6] = {-1, -1, -1, -1, -1, -1};
};

/// The moments that the main loop calls components for.
enum class Moment : int { FixedStep, Frame, AfterFrame, LateFrame, Pause, Quit };

struct ComponentType {
    std::string name;
    const std::type_info* info;
    unsigned moments; // a bit for each Moment that the type overrides
    Component* (*create)();

    /// By the name it was registered under; null if there is none.
    static const ComponentType* ByName(std::string_view name);
    static void Register(const char* name, const ComponentType& type);
};

template <class T>
const ComponentType& TypeOf() {
    static_assert(std::is_base_of_v<Component, T>);
    constexpr auto bit = [](bool overridden, Moment moment) {
        return overridden ? 1u << static_cast<int>(moment) : 0u;
    };
    using Plain = void (Component::*)();
    static const ComponentType type{
        TypeName(typeid(T)), &typeid(T),
        bit(!std::is_same_v<decltype(&T::OnFixedStep), Plain>, Moment::FixedStep) |
            bit(!std::is_same_v<decltype(&T::OnFrame), Plain>, Moment::Frame) |
            bit(!std::is_same_v<decltype(&T::OnAfterFrame), Plain>, Moment::AfterFrame) |
            bit(!std::is_same_v<decltype(&T::OnLateFrame), Plain>, Moment::LateFrame) |
            bit(!std::is_same_v<decltype(&T::OnPause), void (Component::*)(bool)>, Moment::Pause) |
            bit(!std::is_same_v<decltype(&T::OnQuit), Plain>, Moment::Quit),
        []() -> Component* {
            if constexpr (std::is_abstract_v<T>) return nullptr;
            else return new T;
        }};
    return type;
}

/// Lets templates name a component type: one line in its .cpp.
#define COMPONENT(Type) static const bool Type##Registered = (ComponentType::Register(#Type, TypeOf<Type>()), true)
