#pragma once
#include "ground/net/RequestGuard.h"

class UserItemData;
struct ItemShopData;

// Item trades of NPC shops and the bag. Each reply updates the account before the callback runs, and even if the
// caller's window has closed. While one request waits for its reply, further ones are dropped.

using TradeAnswer = std::function<void(const RequestGuard::Answer&)>;

namespace ItemShopBuyService {
void BuyItem(const ItemShopData& shopData, TradeAnswer then);
void BuyQuietly(const ItemShopData& shopData, TradeAnswer then); // the caller must inform the player
} // namespace ItemShopBuyService

namespace ItemShopSellService {

void SellItemToNPC(const std::vector<int64_t>& itemNoList, int npcNo, TradeAnswer then);

// Sells from the bag. If the server refuses with NOT_SELL_ITEM, the client's count was wrong and is corrected.
void SellItem(int64_t itemNo, int itemCount, TradeAnswer then);
struct Amount {
    int64_t itemNo;
    int count; // always 1 for a costume
};
void SellBulkItem(const std::vector<Amount>& itemInfoList, TradeAnswer then);

/// Soul items first, then by grade (highest first), then by serial number.
void Sort(std::vector<std::shared_ptr<UserItemData>>& items);

/// For code that sells something else: adds the gold and informs the player.
void TakeGold(int gold);

} // namespace ItemShopSellService
