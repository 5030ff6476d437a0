#pragma once
#include "ground/net/RequestGuard.h"

namespace GachaCommands {
/// A draw that is paid for with its ticket, the item with that serial number. False, and nothing is sent, while the
/// guard has another request out.
bool Send_GACHA_ITEM_REQUEST_CHOICE_ITEMSHOP(RequestGuard& guard, int nItemId, int64_t seq, bool isDuringEvent,
                                             std::function<void(const Record&)> toAccount,
                                             std::function<void(const RequestGuard::Answer&)> toWindow);
} // namespace GachaCommands
