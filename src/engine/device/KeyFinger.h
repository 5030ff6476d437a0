#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <optional>
#include <string>
#include <vector>

class Camera;

/// On a desktop, keys replace a finger: while a key is held, a finger touches this object's BoxCollider, unless the
/// collider is covered or the player is typing. Keys are named by their position on a US keyboard: "A", "1", "Left",
/// "Space".
///     "KeyFinger": {"keys": [{"name": "Space"}]}
///     "KeyFinger": {"rest": "Stick", "keys": [{"name": "Left", "push": [-50, 0]}, {"name": "Up", "push": [0, 50]}]}
class KeyFinger : public Component {
public:
    Ref<Camera> camera; // the camera that draws this object; without it nothing happens

    /// Reports a key of the keyboard or of a test.
    static void Feed(const std::string& key, bool down);

    void NameFields(Fields& f) override;
    void OnFrame() override;
    void OnDisable() override { Lift(); }

private:
    struct Key {
        std::string name;
        Vector2 push; // how far the finger moves after touching down; with several keys held, their movements are added
        void NameFields(Fields& f);
    };

    std::optional<Vector2> Push() const; // nullopt while no key is held
    void Lift();

    std::vector<Key> keys;
    Ref<SceneObject> rest;       // where the finger touches down; default: the centre
    std::optional<Vector2> down; // the finger's position in screen pixels, while it touches the screen
};
