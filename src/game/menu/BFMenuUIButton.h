#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class BFMenuButton;
class InducingObject;
class Kit2dUIItem;

/// The button that opens the field's menu, with its shortcuts beside it. Its badge stands for all in the menu.
class BFMenuUIButton : public InSlot<&BFUIPlacement::PlacementReference::bfMenuToggle> {
public:
    void Init();
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIItem> uiItem;
    Ref<InducingObject> inducingObject;
    Ref<BFMenuButton> shortCutButtonTemplate; // its copies stand beside it
};
