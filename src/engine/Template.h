#pragma once
#include "engine/SceneObject.h"

class Json;

/*
Templates are trees of objects, stored as JSON files under `assets`. A node contains the object's own keys, which start
with a small letter, and its components with their fields. A field that is left out keeps its default. An object is
named after its key, and the top one after its file. "at" is its position in pixels (engine/Pixels.h), "position" the
same in world units.

    {
        "LoginWindow": {"title": "Title", "closeButton": "Panel/Close", "slot": "@Prefabs/Common/Slot"},
        "children": {
            "Title": {"at": [0, 200], "CustomTextMesh": {"text": "Login"}},
            "Panel": {"active": false, "layer": 5, "scale": [2, 2], "rotation": 90, "children": {
                "Close": {"CommonButton": {}, "TouchArea": [{"size": [40, 40]}, {"enabled": false}]}
            }}
        }
    }

A field that refers to an object or a component contains the path of a node. "." is the object itself. Any other path
is tried from this object, then from each parent, and finally from anywhere in the file. "@" refers to another template.
If the field is left out, it refers to the nearest node with the field's name, at or below this object; case is ignored.

Any node can be like another template, and contain only the differences:

    {
        "like": "Kit/Popup", "$title": 260101, "MailPopup": {},
        "children": {"Ok": {"like": "Kit/Button", "$caption": 260072, "on": {"OnClick": "Close"}}},
        "change": {"Blind": {"Kit2dSprite": {"color": "#00000040"}}, "CloseButton": null}
    }

Components are merged field by field, and "children" by name; null removes one. "change" does the same for nodes
anywhere below, given by name or path. If a template contains "inside": "Body", then templates like it add their
children to that node.
A key with "$" defines a value, which replaces its name wherever this node or one below it uses the name as a value. If
it is null, that field is left out. "$width/2-8" is calculated from left to right. A node's "at" and its own "$" values
can only use those of the nodes above it. "on" connects events to actions (engine/EventWires.h).
*/

/// Builds the objects of a template outside the scene; they exist until the run ends. The top one is named after the
/// file. Unknown keys are logged as errors and ignored. A template that is too large throws a FormatError.
SceneObject* BuildTemplate(const Json& json, const std::string& file);

/// Lists the Refs in a tree that must be set but aren't, as "Node/Node: Type.field".
std::vector<std::string> LooseFields(const SceneObject& top);

/// Registers a short form: a key of templates that isn't a component's name, but adds and fills components. The
/// components' own keys, written after it, can set more fields.
using ShortForm = void (*)(SceneObject& object, const Json& fields, const std::string& where);
void RegisterShortForm(const char* name, ShortForm form);

/// Copies a template, or an object of the scene, with all objects below it. Refs to objects inside the original point
/// into the copy, and objects on the default layer get the parent's layer. The components get their OnWake inside this
/// call. Returns null if the original is null.
Ref<SceneObject> Instantiate(Ref<SceneObject> original, Ref<SceneObject> parent = nullptr);
/// Also sets the copy's position in the world, before the first OnWake.
Ref<SceneObject> Instantiate(Ref<SceneObject> original, Vector3 position, const Quaternion& rotation = {},
                             Ref<SceneObject> parent = nullptr);

/// Copies the object that a component belongs to, and returns the copy's component.
Ref<Component> InstantiateComponent(Ref<Component> original, Ref<SceneObject> parent);
template <class T>
requires std::is_base_of_v<Component, T> Ref<T> Instantiate(Ref<T> original, Ref<SceneObject> parent = nullptr) {
    return As<T>(InstantiateComponent(original, parent));
}
