#pragma once
#include "engine/SceneObject.h"

class Json;

/*
Templates are trees of objects kept as text files under `assets`. Besides the object's own keys, which start with a
small letter, stand its components with their fields; what is left out keeps its default. An object is named after
its key, the top one after its file. "at" places it in pixels (engine/Pixels.h), "position" in world units.

    {
        "LoginWindow": {"title": "Title", "closeButton": "Panel/Close", "slot": "@Prefabs/Common/Slot"},
        "children": {
            "Title": {"at": [0, 200], "CustomTextMesh": {"text": "Login"}},
            "Panel": {"active": false, "layer": 5, "scale": [2, 2], "rotation": 90, "children": {
                "Close": {"CommonButton": {}, "TouchArea": [{"size": [40, 40]}, {"enabled": false}]}
            }}
        }
    }

A field that points at an object or a component names a node: "." is the own object, else the path is tried from the
own object, then from each one above it, and at last from anywhere in the file. "@" leads to another template.
One that is left out points at the nearest node of its own name, in any case, at or below the own object.

Any node can be like another template, and say only what differs:

    {
        "like": "Kit/Popup", "$title": 260101, "MailPopup": {},
        "children": {"Ok": {"like": "Kit/Button", "$caption": 260072, "on": {"OnClick": "Close"}}},
        "change": {"Blind": {"Kit2dSprite": {"color": "#00000040"}}, "CloseButton": null}
    }

Components merge field by field, "children" name by name, and null takes one away. "change" does the same for nodes
anywhere below, by name or path. A template that says "inside": "Body" has the children of those like it put there.
A key with "$" names a value: wherever that name stands for a value, at the node or below it, this one is meant; null
leaves such a field out, and "$width/2-8" is worked out from the left. A node's "at" and its own values see only those
of the nodes above it. "on" wires events to actions (engine/EventWires.h).
*/

/// Builds an un-woken tree that lives for the run, named after its file. What is unknown is an error, logged and
/// passed over; a tree beyond all bounds throws a FormatError.
SceneObject* BuildTemplate(const Json& json, const std::string& file);

/// The fields of a tree that point at nothing although they aren't optional, as "Node/Node: Type.field".
std::vector<std::string> LooseFields(const SceneObject& top);

/// Lets a key that is no component's name add and fill components. Their own keys after it can say more.
using ShortForm = void (*)(SceneObject& object, const Json& fields, const std::string& where);
void RegisterShortForm(const char* name, ShortForm form);

/// Copies an object with all below it: a template or a live one. Its Refs to what is inside the copied tree lead into
/// the copy, and what is on the default layer takes the parent's. The components wake inside this call; absent if the
/// original is absent.
Ref<SceneObject> Instantiate(Ref<SceneObject> original, Ref<SceneObject> parent = nullptr);
/// The same, placed in the world before anything wakes.
Ref<SceneObject> Instantiate(Ref<SceneObject> original, Vector3 position, const Quaternion& rotation = {},
                             Ref<SceneObject> parent = nullptr);

/// Copies the object that a component is on, and gives the copy's component.
Ref<Component> InstantiateComponent(Ref<Component> original, Ref<SceneObject> parent);
template <class T>
requires std::is_base_of_v<Component, T> Ref<T> Instantiate(Ref<T> original, Ref<SceneObject> parent = nullptr) {
    return As<T>(InstantiateComponent(original, parent));
}
