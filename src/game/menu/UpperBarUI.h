#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class GroupPurchaseButton;
class NewShortCutMenu;
class UpperMenuListUI;

/// The buttons in the upper right corner: the menu and the shortcuts. Only one of them is open at a time.
class UpperBarUI : public InSlot<&BFUIPlacement::PlacementReference::upperBar> {
public:
    Ref<UpperMenuListUI> menu;

    void Init();
    void BeforePlacementDestroy() override;
    void NameFields(Fields& f) override;

private:
    void Fold();

    Ref<NewShortCutMenu> shortcuts;
    Ref<GroupPurchaseButton> groupPurchase;
    Ref<SceneObject> panel; // background of the open menu
};

/// Shows gold and diamonds at the top of the screen.
class FieldGoodsUI : public InSlot<&BFUIPlacement::PlacementReference::goods> {};
