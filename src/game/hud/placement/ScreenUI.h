#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class Kit2dUIItem;

/// The button that turns the screen upright and back.
class ScreenUI : public InSlot<&BFUIPlacement::PlacementReference::screenModeSwitch> {
public:
    void Init();
    const Ref<Kit2dUIItem>& Button() const { return button; }
    /// Upright again, if a house or another place that is seen lying only has turned it since the player chose that.
    void HoldAsChosen();
    void BeforePlacementDestroy() override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIItem> button;
    bool isUprightChosen = false;
};
