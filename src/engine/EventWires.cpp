#include "engine/EventWires.h"

#include "engine/Fields.h"
#include "engine/Log.h"

namespace {

/// The first event and the first action of a name among an object's components.
struct Named final : Fields {
    void* event = nullptr;
    Subscribe subscribe = nullptr;
    Component* actor = nullptr;
    Method action = nullptr;

    Named(const SceneObject& object, const std::string& wanted) : wanted(wanted) {
        for (Component* each : object.Components()) (visited = each)->NameFields(*this);
    }
    void Visit(const char*, void*, const FieldType&) override {}
    void VisitEvent(const char* name, void* found, Subscribe how) override {
        if (!event && name == wanted) event = found, subscribe = how;
    }
    void VisitAction(const char* name, Method method) override {
        if (!actor && name == wanted) actor = visited, action = method;
    }

private:
    const std::string& wanted;
    Component* visited = nullptr;
};

} // namespace

void EventWires::Wire::NameFields(Fields& f) {
    f("event", event);
    f("action", action);
}

void EventWires::NameFields(Fields& f) { f("wires", wires); }

void EventWires::Read(const Json& json, const std::string& where) {
    for (const auto& [event, action] : json.Members()) {
        if (!Named(Object(), event).event) PlatformLog::Error(where + ": no event " + event);
        else if (!action.IsNull()) wires.push_back({event, action.AsText()});
    }
}

void EventWires::OnWake() {
    const auto heard = [](Component* self, size_t wire) {
        CallAction(self->Object(), static_cast<EventWires*>(self)->wires[wire].action);
    };
    for (size_t i = 0; i < wires.size(); i++)
        if (const Named found(Object(), wires[i].event); found.event) found.subscribe(found.event, this, heard, i);
}

void CallAction(SceneObject& from, const std::string& action) {
    for (Ref<SceneObject> each = &from; each; each = each->Parent())
        if (const Named found(*each, action); found.actor) return (found.actor->*found.action)();
    PlatformLog::Error(from.name + ": no action " + action);
}
