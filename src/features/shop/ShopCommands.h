#pragma once
#include "ground/net/RequestGuard.h"

struct CashShopData;
struct PayType;

namespace ShopCommands {

using ToAccount = std::function<void(const Record& reply)>;
using ToWindow = std::function<void(const RequestGuard::Answer&)>;

/// Buys a product or a gacha draw with an in-game currency. `toAccount` must deduct the price and add the goods.
/// Returns false, and sends nothing, while the guard waits for another reply.
bool Send_REQUEST_CHOICE_ITEMSHOP(RequestGuard& guard, int nItemId, const PayType* nPayType, int nPrice,
                                  bool isDuringEvent, ToAccount toAccount, ToWindow toWindow = {});
/// Updates the account after buying a product for an in-game currency: the goods, the price and the purchase limit.
/// Needs no window.
void TakeBought(const CashShopData& product, const Record& reply);
/// Buys several products of the beauty shop with one request.
bool SendRequestChoiceItemShopSet(RequestGuard& guard, std::vector<int> ids, const PayType* payType, int price,
                                  bool isDuringEvent, ToAccount toAccount, ToWindow toWindow = {});

/// Tells the player why the purchase was refused, with the server's own text if it sent one. The connection shows no
/// message for these commands, so call this in `toWindow` unless the window has a better message.
void ExplainRefusal(const RequestGuard::Answer& answer);

void RequestGroupPurchaseRewardInfo();
void ResetPackageData();

} // namespace ShopCommands
