#include "user/requests/Window_Item_Inventory.h"

#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "user/badges/InducingObject.h"

Window_Item_Inventory::Window_Item_Inventory(bool useCameraEffect, int stateToShowFirst)
    : ScreenRequest(UIScreen::WINDOW_ITEM_INVENTORY), useCameraEffect(useCameraEffect),
      stateToShowFirst(stateToShowFirst) {
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::ITEM);
}

Ref<OrvaneUIControl> Window_Item_Inventory::Open(bool useCameraEffect, int stateToShowFirst,
                                                 bool showInventoryExtensionTuto) {
    const auto request = std::make_shared<Window_Item_Inventory>(useCameraEffect, stateToShowFirst);
    request->showInventoryExtensionTuto = showInventoryExtensionTuto;
    return OrvaneUIManager::OpenUIControl(request);
}
