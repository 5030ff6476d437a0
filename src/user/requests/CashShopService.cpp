#include "user/requests/CashShopService.h"

#include "ground/core/edition/Project.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/requests/IShop.h"

const UIControlType* CashShopService::GetCurrentCashShopUIType() {
    using enum ProjectType;
    return Project::ContainProjectType(Marlowe_TH, Marlowe_SEA, Castor_Global, Halden_Japan)
               ? UIControlType::WINDOW_CASH_SHOP_TH
               : UIControlType::WINDOW_CASH_SHOP;
}

void CashShopService::Open(ShopTabType tab) {
    const auto window = OrvaneUIManager::OpenUIControl(GetCurrentCashShopUIType());
    if (const auto shop = dynamic_cast<IShop*>(window.Get())) shop->ChangeShop(tab);
}
