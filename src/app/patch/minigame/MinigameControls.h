#pragma once
#include "app/patch/minigame/MinigameEvent.h"
#include "engine/Component.h"

class Kit2dUIItem;

/// Requests a jump in every frame in which the button is held.
class MinigameButtons : public Component {
public:
    Ref<Kit2dUIItem> jumpButton;
    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;
};

/// A joystick with eight directions.
class MinigameLever : public Component {
public:
    Ref<Kit2dUIItem> touch;
    float radius = 0, checkRadius = 0; // how far the knob moves, and from what distance it has an effect
    Ref<SceneObject> leverIcon;
    Vector3 offset; // added to the knob's position while the joystick is held

    static MinigameEvent::InputData DirectionOf(Vector2 displacement);

    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;
};
