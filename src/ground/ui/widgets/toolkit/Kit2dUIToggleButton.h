#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

#include <string>

class CommonTextLayout;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;

/// A button with an on look and an off look: a switch alone, a tab in a Kit2dUIToggleButtonGroup.
class Kit2dUIToggleButton : public Component {
public:
    Ref<Kit2dUIItem> uiItem; // that of its object, unless named
    Ref<SceneObject> offStateGO, onStateGO;
    Ref<CommonTextLayout> m_textOn, m_textOff;
    Ref<Kit2dSprite> m_spriteOn, m_spriteOff;
    bool activateOnPress = false;
    bool IsInToggleGroup = false; // then a touch can't switch it off

    Signal<Ref<Kit2dUIToggleButton>> OnToggle;

    bool IsOn() const { return isOn; }
    void SetIsOn(bool on);        // fires OnToggle if that changes it
    void SetToggleState(bool on); // fires nothing
    void SimulateToggle();        // as a touch does

    void SetText(const std::string& text);
    void SetText(int textId);
    void SetBlock(bool block);
    /// Gives sprites, touch area and clip a width in pixels, and the object an x.
    void SetDynamicSprite(Vector2 dimensions, Vector3 localPosition);

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnStart() override { SetState(); }
    void OnDisable() override;

private:
    void SetState();
    bool isOn = true, m_bBlock = false;
};

/// A toggle with a description beside it.
class Kit2dUIToggleControl : public Kit2dUIToggleButton {
public:
    Ref<CustomTextMesh> descriptionTextMesh;
    void NameFields(Fields& f) override;
};

/// Marks the object of a toggle in a template.
class CommonToggleButton : public Component {};
