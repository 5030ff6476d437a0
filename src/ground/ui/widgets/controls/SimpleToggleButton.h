#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

#include <string>
#include <vector>

class CustomTextMesh;
class Kit2dUIItem;

/// Shows one of two objects; each click flips it.
class SimpleToggleButton : public Component {
public:
    Ref<Kit2dUIItem> uiItem; // that of its object, unless named
    Ref<SceneObject> onStateObject, offStateObject;
    std::vector<Ref<CustomTextMesh>> labels;

    Signal<Ref<SimpleToggleButton>> OnToggle;

    bool IsOn() const { return isOn; }
    void SetIsOn(bool on);        // fires OnToggle if that changes it
    void SetToggleState(bool on); // fires nothing
    void DoToggle() { SetIsOn(!isOn); }
    void SetLabelText(const std::string& text);

    void NameFields(Fields& f) override;
    void OnWake() override { SetToggleState(isOn); }
    void OnEnable() override;
    void OnDisable() override;

private:
    bool isOn = false;
};
