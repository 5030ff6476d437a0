#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

#include <string>
#include <vector>

class CustomTextMesh;
class Kit2dUIItem;

/// Shows one of two objects. Each click switches between them.
class SimpleToggleButton : public Component {
public:
    Ref<Kit2dUIItem> uiItem; // by default the touch item on this object
    Ref<SceneObject> onStateObject, offStateObject;
    std::vector<Ref<CustomTextMesh>> labels;

    Signal<Ref<SimpleToggleButton>> OnToggle;

    bool IsOn() const { return isOn; }
    void SetIsOn(bool on);        // raises OnToggle if the state changes
    void SetToggleState(bool on); // doesn't raise OnToggle
    void DoToggle() { SetIsOn(!isOn); }
    void SetLabelText(const std::string& text);

    void NameFields(Fields& f) override;
    void OnWake() override { SetToggleState(isOn); }
    void OnEnable() override;
    void OnDisable() override;

private:
    bool isOn = false;
};
