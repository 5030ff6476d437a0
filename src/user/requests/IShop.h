#pragma once
#include "ground/data/tables/shops/ShopTabType.h"

/// A window that can be told which of its tabs to show.
struct IShop {
    virtual void ChangeShop(ShopTabType tabType) = 0;

protected:
    ~IShop() = default;
};
