/*
 * Connects events to actions by name. Read turns the template's JSON into wires, and OnWake
 * subscribes a handler for each one, which passes the action's name to CallAction when the event
 * fires. Names are looked up by a Named, which visits the fields of an object's components.
 * Actions are looked up anew on each call, so they follow changes to the objects.
 */
#include "engine/EventWires.h"

#include "engine/Log.h"

namespace {

/// Finds the first event and the first action with this name in an object's components.
struct Named final : WireFinder {
    // The search happens in here. The name and value must be set before the visits, as ValueAction
    // compares the name and binds the value during them.
    Named(const SceneObject& object, std::string_view name, const WireValue& handed = {}) {
        wanted = name;
        value = handed;
        for (Component* each : object.Components()) {
            visited = each;
            each->NameFields(*this);
        }
    }
    void Visit(const char*, void*, const FieldType&) override {}
    void VisitEvent(const char* name, void* found, Subscribe how) override {
        if (!event && name == wanted) {
            event = found;
            subscribePlain = how;
        }
    }
    void VisitAction(const char* name, Method method) override {
        // Binds the bare component pointer, so call the action while the component still exists,
        // as CallAction does at once. The value isn't checked: an action without a parameter also
        // accepts events that have one.
        if (!action && name == wanted) action = std::bind_front(method, visited);
    }
    void* event = nullptr; // an event without a value
    Subscribe subscribePlain = nullptr;

private:
    Component* visited = nullptr;
};

// Handles the actions every object has. Returns false for an unknown name or a value that isn't a
// Vector3, so the caller goes on searching.
bool Place(SceneObject& object, std::string_view action, const WireValue& value) {
    const Vector3* vector = std::get_if<Vector3>(&value);
    if (!vector) return false;
    if (action == "SetLocalPosition") {
        object.SetLocalPosition(*vector);
        return true;
    }
    if (action == "SetPosition") {
        object.SetPosition(*vector);
        return true;
    }
    if (action == "SetLocalScale") {
        object.SetLocalScale(*vector);
        return true;
    }
    return false;
}

} // namespace

void EventWires::Wire::NameFields(Fields& f) {
    f("event", event);
    f("action", action);
}

void EventWires::NameFields(Fields& f) { f("wires", wires); }

// A list makes one wire per item, and null makes none. Components that declare the events must
// already be on the object, or the wire is logged and left out.
void EventWires::Read(const Json& json, const std::string& where) {
    for (const auto& [event, action] : json.Members()) {
        const Named found(Object(), event);
        if (!found.event && !found.subscribe) PlatformLog::Error(where + ": no event " + event);
        else if (action.IsList())
            for (const Json& each : action.Items()) wires.push_back({event, each.AsText()});
        else if (!action.IsNull()) wires.push_back({event, action.AsText()});
    }
}

void EventWires::OnWake() {
    // Captures nothing and gets the wire's index instead. The handlers look their wire up by
    // index, so wires must keep its order after this.
    const auto heard = [](Component* self, size_t wire) {
        CallAction(self->Object(), static_cast<EventWires*>(self)->wires[wire].action);
    };
    for (size_t i = 0; i < wires.size(); i++) {
        const Named found(Object(), wires[i].event);
        // An event without a value takes precedence over one with a value of the same name.
        if (found.event) found.subscribePlain(found.event, this, heard, i);
        else if (found.subscribe)
            found.subscribe(this, [this, i](const WireValue& value) { CallAction(Object(), wires[i].action, value); });
    }
}

void CallAction(SceneObject& from, const std::string& action, const WireValue& value) {
    const size_t dot = action.rfind('.');
    // "Panel.Title.Close" splits into the path "Panel.Title" and the name "Close". Without a dot,
    // npos + 1 wraps to 0 and the name is the whole text.
    const std::string_view name = std::string_view(action).substr(dot + 1);
    for (Ref<SceneObject> above = &from; above; above = above->Parent()) {
        const Ref<SceneObject> asked =
            dot == action.npos ? above : above->Find(std::string_view(action).substr(0, dot));
        // Neither a missing path nor a node without the action ends the search; the next parent is
        // tried.
        if (!asked) continue;
        // Components come before Place, so a component can replace SetPosition with its own
        // action.
        if (const Named found(*asked, name, value); found.action) return found.action();
        if (Place(*asked, name, value)) return;
    }
    PlatformLog::Error(from.name + ": no action " + action);
}
