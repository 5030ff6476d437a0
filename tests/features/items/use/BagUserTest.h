#pragma once
#include "features/detail/CommonDetail.h"
#include "features/items/bag/ItemUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/support/FieldTest.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/slots/CommonSlot.h"

/// Tests in which the player uses items from the bag: its list of supplies, an item's details, and the button there.
class BagUserTest : public FieldTest {
protected:
    void Use(int id) {
        if (!OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_ITEM)) {
            Window_Item_Inventory::Open(false, 0);
            Wait(0.3);
            Tap("Supplies");
            Wait(0.2);
        }
        const auto bag = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM));
        const auto details = CommonDetail::Instance();
        if (std::exchange(chosen, id) != id || !details->IsShowing()) {
            Tap(bag->ListUI()->GetSlot(id));
            Wait(0.2);
        }
        Tap(details->GetButtonHandle(0).UIItem);
        Wait(0.5);
    }
    static int Count(int id) { return Own().CharItemInfo.GetUserItemCount(id); }

private:
    int chosen = 0; // the item whose details are shown
};
