#pragma once
#include "ground/net/RequestGuard.h"

class UserItemData;
struct ItemShopData;

// What an NPC's shop and the bag trade items through. The account has the result of each reply before the caller hears
// of it, and also when the caller has closed. Further taps are dropped while one waits for its reply.

using TradeAnswer = std::function<void(const RequestGuard::Answer&)>;

namespace ItemShopBuyService {
void BuyItem(const ItemShopData& shopData, TradeAnswer then);
void BuyQuietly(const ItemShopData& shopData, TradeAnswer then); // one of several: the caller tells of them
} // namespace ItemShopBuyService

namespace ItemShopSellService {

void SellItemToNPC(const std::vector<int64_t>& itemNoList, int npcNo, TradeAnswer then);

// From the bag. NOT_SELL_ITEM says that the client's counts were wrong, and puts them right.
void SellItem(int64_t itemNo, int itemCount, TradeAnswer then);
struct Amount {
    int64_t itemNo;
    int count; // 1 for a costume
};
void SellBulkItem(const std::vector<Amount>& itemInfoList, TradeAnswer then);

/// Soul items first, then by falling grade, then by serial number.
void Sort(std::vector<std::shared_ptr<UserItemData>>& items);

/// For whoever sells something else: adds the gold and tells of it.
void TakeGold(int gold);

} // namespace ItemShopSellService
