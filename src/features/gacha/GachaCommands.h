#pragma once
#include "ground/net/RequestGuard.h"

namespace GachaCommands {
/// Pays for a gacha draw with a ticket, the item with serial number `seq`. Returns false, and sends nothing, while the
/// guard waits for another reply.
bool Send_GACHA_ITEM_REQUEST_CHOICE_ITEMSHOP(RequestGuard& guard, int nItemId, int64_t seq, bool isDuringEvent,
                                             std::function<void(const Record&)> toAccount,
                                             std::function<void(const RequestGuard::Answer&)> toWindow);
} // namespace GachaCommands
