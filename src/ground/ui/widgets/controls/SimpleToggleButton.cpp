/*
 * Keeps a bool and shows one of two objects to match it. Clicks arrive through the touch item,
 * which is subscribed only while the component is enabled, and pass through DoToggle and SetIsOn,
 * so listeners hear of a change after the objects have switched.
 */
#include "ground/ui/widgets/controls/SimpleToggleButton.h"

#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(SimpleToggleButton);

void SimpleToggleButton::NameFields(Fields& f) {
    f.Optional("uiItem", uiItem);
    f("onStateObject", onStateObject);
    f("offStateObject", offStateObject);
    f("isOn", isOn);
    f("labels", labels);
    f.Event("OnToggle", OnToggle);
}

void SimpleToggleButton::OnEnable() {
    if (!uiItem) uiItem = Object().Get<Kit2dUIItem>();
    if (uiItem) uiItem->OnClick.Add(this, [this] { if (!DoubleTap::IsSecondHalf()) DoToggle(); });
}

void SimpleToggleButton::OnDisable() {
    if (uiItem) uiItem->OnClick.RemoveOwner(this);
}

void SimpleToggleButton::SetIsOn(bool on) {
    // Setting the current state again raises nothing, so a listener may do so without starting a
    // loop.
    if (isOn == on) return;
    SetToggleState(on);
    OnToggle(this);
}

void SimpleToggleButton::SetToggleState(bool on) {
    isOn = on;
    onStateObject->SetActive(on);
    offStateObject->SetActive(!on);
}

void SimpleToggleButton::SetLabelText(const std::string& text) {
    for (const auto& each : labels) each->SetText(text);
}
