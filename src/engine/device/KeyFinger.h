#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <optional>
#include <string>
#include <vector>

class Camera;

/// On a desktop keys stand in for a finger: while one is held, a finger of its own lies on this object's BoxCollider,
/// unless something covers that or a text is being written. Keys go by their place on a US keyboard, named as there:
/// "A", "1", "Left", "Space".
///     "KeyFinger": {"keys": [{"name": "Space"}]}
///     "KeyFinger": {"rest": "Stick", "keys": [{"name": "Left", "push": [-50, 0]}, {"name": "Up", "push": [0, 50]}]}
class KeyFinger : public Component {
public:
    Ref<Camera> camera; // the one that shows it; without one it does nothing

    /// What the keyboard reports, or a test plays.
    static void Feed(const std::string& key, bool down);

    void NameFields(Fields& f) override;
    void OnFrame() override;
    void OnDisable() override { Lift(); }

private:
    struct Key {
        std::string name;
        Vector2 push; // moves the finger once it is down; those of several keys add up
        void NameFields(Fields& f);
    };

    std::optional<Vector2> Push() const; // none while no key is held
    void Lift();

    std::vector<Key> keys;
    Ref<SceneObject> rest;       // where the finger comes down, if not in the middle
    std::optional<Vector2> down; // in pixels of the screen
};
