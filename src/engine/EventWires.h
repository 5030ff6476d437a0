#pragma once
#include "engine/Fields.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

#include <variant>
#include <vector>

/// Created from `"on": {"OnClick": "Close"}` in a template: when a component of this object fires the event, the action
/// is called. Components list their events and actions in NameFields. A list calls several actions, and "Panel.Close"
/// calls an action of the node Panel: its path is tried from this object, then from each parent.
class EventWires : public Component {
public:
    void Read(const Json& json, const std::string& where);
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    struct Wire {
        std::string event, action;
        void NameFields(Fields& f);
    };
    std::vector<Wire> wires;
};

/// The value that an event passes to an action.
using WireValue = std::variant<std::monostate, float, Vector2, Vector3, Color, Rect>;

/// Calls the named action on the nearest component that has it, from the object upwards; logs an error if there is
/// none. Every object has the actions SetLocalPosition, SetPosition and SetLocalScale, which take a Vector3.
void CallAction(SceneObject& from, const std::string& action, const WireValue& value = {});

/// Searches a component's fields for an event or an action.
struct WireFinder : Fields {
    using Heard = std::function<void(const WireValue&)>;
    std::string_view wanted;
    WireValue value; // the value that the action must accept
    std::function<void(Life, Heard)> subscribe;
    std::function<void()> action;
};

/// Like Fields::Event and Fields::Action, but for events and actions with a value.
template <class T>
void ValueEvent(Fields& f, const char* name, Signal<T>& signal) {
    if (auto* finder = dynamic_cast<WireFinder*>(&f); finder && !finder->subscribe && finder->wanted == name)
        finder->subscribe = [&signal](Life owner, WireFinder::Heard heard) { signal.Add(owner, std::move(heard)); };
}
template <class T, class C>
void ValueAction(Fields& f, const char* name, C* self, void (std::type_identity_t<C>::*method)(T)) {
    if (auto* finder = dynamic_cast<WireFinder*>(&f); finder && !finder->action && finder->wanted == name)
        if (const T* value = std::get_if<T>(&finder->value)) finder->action = std::bind_front(method, self, *value);
}
