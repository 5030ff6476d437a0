#include "features/shop/cash/CommonPopupBuy.h"

#include "features/shop/cash/CashShopUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

COMPONENT(CommonPopupBuy);

void CommonPopupBuy::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("tab", tab);
    f.Action("GoToCashShop", &CommonPopupBuy::GoToCashShop);
}

void CommonPopupBuy::GoToCashShop() {
    Close();
    const auto shop = As<CashShopUI>(OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType()));
    if (shop && tab != ShopTabType::None) shop->ReserveGoToTab(tab);
}
