#pragma once
#include "ground/core/edition/Project.h"
#include "ground/ui/framework/manager/UIControlType.h"

/// The cash shop.
class CashShopService {
public:
    static const UIControlType* GetCurrentCashShopUIType() {
        using enum ProjectType;
        return Project::ContainProjectType(Marlowe_TH, Marlowe_SEA, Castor_Global, Halden_Japan)
                   ? UIControlType::WINDOW_CASH_SHOP_TH
                   : UIControlType::WINDOW_CASH_SHOP;
    }
};
