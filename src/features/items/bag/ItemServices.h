#pragma once
#include "ground/net/RequestGuard.h"

class UserItemData;

// Requests that change the hero's items on the server. Each successful reply updates the hero, even if the window has
// closed; `answered` is only for that window.
//     ItemEquipmentService::EquipItemReq(guard, item, [this](const auto& answer) { RefreshUI(); });

using Answered = std::function<void(const RequestGuard::Answer&)>;

namespace ItemEquipmentService {
bool EquipItemReq(RequestGuard& guard, std::shared_ptr<UserItemData> item, Answered answered = {});
bool UnequipItemReq(RequestGuard& guard, std::shared_ptr<UserItemData> item, Answered answered = {});
} // namespace ItemEquipmentService

namespace ItemInventoryService {
/// Adds the next slots to the bag, for the price that the player has confirmed.
bool ExpandInventory(RequestGuard& guard, int price, Answered answered = {});
} // namespace ItemInventoryService

namespace ItemDestroyService {
// destroys the whole stack
bool DestroyItem(RequestGuard& guard, std::shared_ptr<UserItemData> item, Answered answered = {});
} // namespace ItemDestroyService
