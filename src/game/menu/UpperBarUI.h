#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class GroupPurchaseButton;
class NewShortCutMenu;
class UpperMenuListUI;

/// The buttons in the upper right corner: the menu and the shortcuts, of which one at a time is open.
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
    Ref<SceneObject> panel; // behind the open menu
};

/// Stands the gold and the diamonds at the upper edge.
class FieldGoodsUI : public InSlot<&BFUIPlacement::PlacementReference::goods> {};
