#pragma once

struct CashShopData;
struct UIControlType;

namespace GachaShopService {

enum class GachaType : int {
    Default = 0, Item = 1, Premium_Item = 2, Pet = 3, Premium_Pet = 4, Costume = 5, Premium_Costume = 6,
    Tier_Gacha1 = 7, Tier_Gacha2 = 8,
};

/// The gacha shop of this edition.
const UIControlType* GetCurrentGachaShopUIType();
/// Returns a product's row, or null if it isn't on sale.
const CashShopData* Sold(int product);

} // namespace GachaShopService
