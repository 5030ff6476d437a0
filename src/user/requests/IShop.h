#pragma once
#include "ground/data/tables/shops/ShopTabType.h"

/// A window whose current tab can be set by other code.
struct IShop {
    virtual void ChangeShop(ShopTabType tabType) = 0;

protected:
    ~IShop() = default;
};
