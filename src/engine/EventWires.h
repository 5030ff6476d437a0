#pragma once
#include "engine/Component.h"

#include <vector>

class Json;

/// What a template's `"on": {"OnClick": "Close"}` becomes: when a component of this object fires the event, the action
/// is called. Components name their events and actions in NameFields.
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

/// Calls the action of that name on the nearest component at or above the object that has one; none is an error.
void CallAction(SceneObject& from, const std::string& action);
