#pragma once
#include "engine/Fields.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

#include <variant>
#include <vector>

/// What a template's `"on": {"OnClick": "Close"}` becomes: when a component of this object fires the event, the action
/// is called. Components name their events and actions in NameFields. A list calls several, and "Panel.Close" asks
/// that node for the action: its path is tried from this object, then from each one above it.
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

/// What an event hands to an action.
using WireValue = std::variant<std::monostate, float, Vector2, Vector3, Color, Rect>;

/// Calls the action of that name on the nearest component at or above the object that has one; none is an error.
/// Every node takes a Vector3 with SetLocalPosition, SetPosition and SetLocalScale.
void CallAction(SceneObject& from, const std::string& action, const WireValue& value = {});

/// The visitor that looks for events and actions.
struct WireFinder : Fields {
    using Heard = std::function<void(const WireValue&)>;
    std::string_view wanted;
    WireValue value; // that an action must take
    std::function<void(Life, Heard)> subscribe;
    std::function<void()> action;
};

/// Like Fields::Event and Fields::Action, for those that hand a value over.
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
