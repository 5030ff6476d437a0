#pragma once
#include <string>
#include <vector>

struct CashShopData;
struct ItemGameData;
struct PayType;

/// Products of the beauty shop: those that are tried on, or ordered together.
using BeautyGoods = std::vector<const CashShopData*>;

/// What goods cost together. A whole set of costumes may have a discount, if two or more of its pieces are sold now.
struct BeautyTotal {
    int full = 0;  // of all, even of what isn't sold now
    int price = 0; // what is to be paid
    int salePercent = 0;
    BeautyGoods saleSet; // what that is for; empty without a discount
};
BeautyTotal TotalOf(const BeautyGoods& goods);

/// Those that can be bought now. Some costumes are sold only with their whole set, in editions that do so.
BeautyGoods SoldOf(const BeautyGoods& goods);

bool IsCostume(const CashShopData& goods);
const ItemGameData* CostumeOf(const CashShopData& goods); // null for what isn't known
bool SoldOnlyInSet(const CashShopData& goods);
int PiecesOfSet(int setId);

/// Until the sale ends, in whole days, hours or minutes; empty if it has ended, or lasts that many days and more.
std::string SaleTimeLeft(const CashShopData& goods, int tooManyDays);
/// Empty for a currency that the shop doesn't take.
std::string BeautyCurrencyIcon(const PayType* currency);
