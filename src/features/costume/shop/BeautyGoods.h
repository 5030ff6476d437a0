#pragma once
#include <string>
#include <vector>

struct CashShopData;
struct ItemGameData;
struct PayType;

/// Products of the beauty shop, for example those being tried on or bought together.
using BeautyGoods = std::vector<const CashShopData*>;

/// The total price of goods. A whole set of costumes can have a discount, if at least two of its pieces are on sale
/// now.
struct BeautyTotal {
    int full = 0;  // price of everything, including goods that aren't on sale now
    int price = 0; // price to pay
    int salePercent = 0;
    BeautyGoods saleSet; // the set with the discount; empty if there is none
};
BeautyTotal TotalOf(const BeautyGoods& goods);

/// The goods that can be bought now. In some editions, some costumes are only sold as a whole set.
BeautyGoods SoldOf(const BeautyGoods& goods);

bool IsCostume(const CashShopData& goods);
const ItemGameData* CostumeOf(const CashShopData& goods); // null if unknown
bool SoldOnlyInSet(const CashShopData& goods);
int PiecesOfSet(int setId);

/// The time until the sale ends, in whole days, hours or minutes. Empty if it has ended, or lasts `tooManyDays` or
/// longer.
std::string SaleTimeLeft(const CashShopData& goods, int tooManyDays);
/// Empty if the shop doesn't accept the currency.
std::string BeautyCurrencyIcon(const PayType* currency);
