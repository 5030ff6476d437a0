#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class BFMenuButton;
class InducingObject;
class Kit2dUIItem;

/// The button that opens the field's menu, with shortcuts next to it. Its badge is shown if any menu entry has one.
class BFMenuUIButton : public InSlot<&BFUIPlacement::PlacementReference::bfMenuToggle> {
public:
    void Init();
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIItem> uiItem;
    Ref<InducingObject> inducingObject;
    Ref<BFMenuButton> shortCutButtonTemplate; // copied for each shortcut
};
