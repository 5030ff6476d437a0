#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

#include <string>

class CommonTextLayout;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;

/// A button with two states, on and off. Alone it is a switch; in a Kit2dUIToggleButtonGroup it is a tab.
class Kit2dUIToggleButton : public Component {
public:
    Ref<Kit2dUIItem> uiItem; // by default the touch item on this object
    Ref<SceneObject> offStateGO, onStateGO;
    Ref<CommonTextLayout> m_textOn, m_textOff;
    Ref<Kit2dSprite> m_spriteOn, m_spriteOff;
    bool activateOnPress = false;
    bool IsInToggleGroup = false; // if true, a touch can't switch the button off

    Signal<Ref<Kit2dUIToggleButton>> OnToggle;

    bool IsOn() const { return isOn; }
    void SetIsOn(bool on);        // raises OnToggle if the state changes
    void SetToggleState(bool on); // doesn't raise OnToggle
    void SimulateToggle();        // like a touch

    void SetText(const std::string& text);
    void SetText(int textId);
    void SetBlock(bool block);
    /// Sets the width of the sprites, touch area and clipping in pixels, and the x position of the object.
    void SetDynamicSprite(Vector2 dimensions, Vector3 localPosition);

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnStart() override { SetState(); }
    void OnDisable() override;

private:
    void SetState();
    bool isOn = true, m_bBlock = false;
};

/// A toggle button with a description next to it.
class Kit2dUIToggleControl : public Kit2dUIToggleButton {
public:
    Ref<CustomTextMesh> descriptionTextMesh;
    void NameFields(Fields& f) override;
};

/// Marks a toggle button's object in a template.
class CommonToggleButton : public Component {};
