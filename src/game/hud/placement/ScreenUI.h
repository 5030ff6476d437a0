#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class Kit2dUIItem;

/// The button that turns the screen upright and back.
class ScreenUI : public InSlot<&BFUIPlacement::PlacementReference::screenModeSwitch> {
public:
    void Init();
    void BeforePlacementDestroy() override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIItem> button;
};
