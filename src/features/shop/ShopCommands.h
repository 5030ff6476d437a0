#pragma once
#include "ground/net/RequestGuard.h"

struct CashShopData;
struct PayType;

namespace ShopCommands {

using ToAccount = std::function<void(const Record& reply)>;
using ToWindow = std::function<void(const RequestGuard::Answer&)>;

/// Buys a product for a currency of the game, or a draw. The price and the goods are the caller's to apply, in
/// `toAccount`. False, and nothing is sent, while the guard has another request out.
bool Send_REQUEST_CHOICE_ITEMSHOP(RequestGuard& guard, int nItemId, const PayType* nPayType, int nPrice,
                                  bool isDuringEvent, ToAccount toAccount, ToWindow toWindow = {});
/// The account's side of such a purchase: the goods, the price and the limit. It needs no window.
void TakeBought(const CashShopData& product, const Record& reply);
/// Several of the beauty shop at once.
bool SendRequestChoiceItemShopSet(RequestGuard& guard, std::vector<int> ids, const PayType* payType, int price,
                                  bool isDuringEvent, ToAccount toAccount, ToWindow toWindow = {});

/// Tells the player why nothing was bought: in the server's own words if it sent some. The connection doesn't for these
/// commands, so each `toWindow` that has nothing better to say calls it.
void ExplainRefusal(const RequestGuard::Answer& answer);

void RequestGroupPurchaseRewardInfo();
void ResetPackageData();

} // namespace ShopCommands
