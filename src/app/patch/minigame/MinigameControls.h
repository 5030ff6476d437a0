#pragma once
#include "app/patch/minigame/MinigameEvent.h"
#include "engine/Component.h"

class Kit2dUIItem;

/// Asks for a jump in each frame in which it is held.
class MinigameButtons : public Component {
public:
    Ref<Kit2dUIItem> jumpButton;
    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;
};

/// An eight-way stick.
class MinigameLever : public Component {
public:
    Ref<Kit2dUIItem> touch;
    float radius = 0, checkRadius = 0; // how far the knob goes, and from where on it counts
    Ref<SceneObject> leverIcon;
    Vector3 offset; // of the knob while it is held

    static MinigameEvent::InputData DirectionOf(Vector2 displacement);

    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;
};
