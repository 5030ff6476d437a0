#include "features/shop/cash/CommonPopupBuy.h"

#include "engine/Fields.h"
#include "user/requests/CashShopService.h"

COMPONENT(CommonPopupBuy);

void CommonPopupBuy::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("tab", tab);
    f.Action("GoToCashShop", &CommonPopupBuy::GoToCashShop);
}

void CommonPopupBuy::GoToCashShop() {
    Close();
    CashShopService::Open(tab);
}
