#pragma once
#include "engine/Ref.h"
#include "engine/Routine.h"

#include <string>
#include <type_traits>

class Fields;
class SceneObject;
struct ComponentType;

/// A behaviour of a scene object. Derive from it, override the lifecycle methods you need (as public members), and add
/// it with SceneObject::Add<T>(). Exceptions that these methods throw are caught and logged.
class Component : public Mortal {
public:
    virtual ~Component() = default;

    /// Lists the fields that templates can set, and that are copied with the component. Call the base class's version
    /// first.
    ///     void FollowObject::NameFields(Fields& f) { f("followTarget", followTarget); f("offset", offset); }
    virtual void NameFields(Fields&) {}

    // Lifecycle methods, in the order of their calls.
    virtual void OnWake() {}       // once, in Add or Instantiate, or when its object first becomes active
    virtual void OnEnable() {}     // each time it becomes active and enabled
    virtual void OnStart() {}      // once, before its first frame; fields set after Add() have their values by then
    virtual void OnFixedStep() {}  // each fixed step of the physics clock
    virtual void OnFrame() {}      // each frame
    // each frame, after all OnFrame calls and the steps of the components' routines
    virtual void OnAfterFrame() {}
    virtual void OnLateFrame() {}  // each frame, just before drawing
    virtual void OnDisable() {}
    virtual void OnDestroy() {}   // only if OnWake was called; the component and its object can still be used
    virtual void OnPause(bool) {} // the app goes to the background, or comes back
    virtual void OnQuit() {}

    SceneObject& Object() const { return *object; }
    /// The component's own switch: OnFrame and the other callbacks are only called while it is on and the object is
    /// active.
    bool Enabled() const { return enabled; }
    void SetEnabled(bool on);
    bool ActiveAndEnabled() const { return live; }
    const ComponentType& Type() const { return *type; }

    /// Runs a routine: its first step immediately, the others in later frames, until it ends, this component is
    /// destroyed or its object is deactivated. To wait for the routine's end, yield the returned value.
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

/// The calls that the main loop makes to components.
enum class Moment : int { FixedStep, Frame, AfterFrame, LateFrame, Pause, Quit };

struct ComponentType {
    std::string name;
    const std::type_info* info;
    unsigned moments; // a bit for each Moment whose method the type overrides
    Component* (*create)();

    /// Finds a type by its registered name; null if there is none.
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

/// Makes a component type available in templates. Put this line in its .cpp.
#define COMPONENT(Type) static const bool Type##Registered = (ComponentType::Register(#Type, TypeOf<Type>()), true)
