#include "user/requests/CostumeWindows.h"

#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/manager/UIScreen.h"

Window_Beauty_Shop::Window_Beauty_Shop(BeautyShopType type)
    : ScreenRequest(UIScreen::WINDOW_BEAUTY_SHOP), openType(type) {}

Ref<OrvaneUIControl> Window_Beauty_Shop::Open(BeautyShopType type) {
    return OrvaneUIManager::OpenUIControl(std::make_shared<Window_Beauty_Shop>(type));
}

Ref<OrvaneUIControl> Window_NewCostumeBook::Open(int uid, int cid, const std::string& name) {
    return OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_NEW_COSTUMEBOOK,
                                          std::make_shared<Window_NewCostumeBook>(uid, cid, name));
}
