#include "user/requests/Window_Pet_Inventory.h"

#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "user/badges/InducingObject.h"

Window_Pet_Inventory::Window_Pet_Inventory(int stateToShowFirst)
    : ScreenRequest(UIScreen::WINDOW_PET_INVENTORY), stateToShowFirst(stateToShowFirst) {
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::PET);
}

Ref<OrvaneUIControl> Window_Pet_Inventory::Open(int stateToShowFirst) {
    return OrvaneUIManager::OpenUIControl(std::make_shared<Window_Pet_Inventory>(stateToShowFirst));
}
