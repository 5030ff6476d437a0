#include "features/gacha/GachaCommands.h"

#include "ground/data/tables/sets/PayType.h"
#include "ground/net/Protocol.h"
#include "user/services/InAppTracker.h"

bool GachaCommands::Send_GACHA_ITEM_REQUEST_CHOICE_ITEMSHOP(RequestGuard& guard, int nItemId, int64_t seq,
                                                            bool isDuringEvent,
                                                            std::function<void(const Record&)> toAccount,
                                                            std::function<void(const RequestGuard::Answer&)> toWindow) {
    if (!guard.IsOpen()) return false;
    InAppTracker::BuyCashShop(nItemId);
    const Record payload =
        Keys({{"1", nItemId}, {"2", static_cast<int>(ePayType::GACHA_ITEM)}, {"3", 0}, {"4", 0}, {"6", seq}});
    if (isDuringEvent) payload->PutBool("5", true);
    return guard.Ask(Protocol::REQUEST_CHOICE_ITEMSHOP, payload, std::move(toAccount), std::move(toWindow));
}
