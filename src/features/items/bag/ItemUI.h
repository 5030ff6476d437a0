#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class Item_InventoryUI : public OrvaneUIBase {
public:
    void OnClickBulkSellBtn() { PENDING("selling in bulk"); }
};

/// The bag's window.
class ItemUI : public OrvaneUIWindow {
public:
    Ref<Item_InventoryUI> InventoryUI;
};
