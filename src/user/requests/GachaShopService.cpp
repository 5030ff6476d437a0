#include "user/requests/GachaShopService.h"

#include "ground/core/edition/Project.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/ui/framework/manager/DrawShop.h"
#include "ground/ui/framework/manager/UIControlType.h"

const UIControlType* GachaShopService::GetCurrentGachaShopUIType() {
    switch (Project::currentType()) {
    case ProjectType::Halden_Japan: return UIControlType::THIRD_GACHASHOP;
    case ProjectType::Castor_Global: return UIControlType::FOURTH_GACHASHOP;
    case ProjectType::Marlowe_TH:
    case ProjectType::Marlowe_SEA: return UIControlType::WINDOW_RENEWAL_GACHA_SHOP;
    default: return UIControlType::WINDOW_GACHA_SHOP;
    }
}

IMPLEMENT_HOOK(DrawShopOfEdition, GachaShopService::GetCurrentGachaShopUIType);

const CashShopData* GachaShopService::Sold(int product) {
    const CashShopData* row = CashShopDataManager::Instance()->GetCashShopData(product);
    return row && row->visable ? row : nullptr;
}
