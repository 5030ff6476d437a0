#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class Kit2dUIItem;

/// The button that switches between landscape and portrait.
class ScreenUI : public InSlot<&BFUIPlacement::PlacementReference::screenModeSwitch> {
public:
    void Init();
    const Ref<Kit2dUIItem>& Button() const { return button; }
    /// Returns to portrait if the player had chosen it. Call after leaving a place that only allows landscape, such as
    /// a house.
    void HoldAsChosen();
    void BeforePlacementDestroy() override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIItem> button;
    bool isUprightChosen = false;
};
