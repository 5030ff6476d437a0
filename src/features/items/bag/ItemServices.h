#pragma once
#include "ground/net/RequestGuard.h"

class UserItemData;

// What changes a character's items on the server. The character follows each successful answer, whatever has become of
// the window that asked; `answered` is for that window.
//     ItemEquipmentService::EquipItemReq(guard, item, [this](const auto& answer) { RefreshUI(); });

using Answered = std::function<void(const RequestGuard::Answer&)>;

namespace ItemEquipmentService {
bool EquipItemReq(RequestGuard& guard, std::shared_ptr<UserItemData> item, Answered answered = {});
bool UnequipItemReq(RequestGuard& guard, std::shared_ptr<UserItemData> item, Answered answered = {});
} // namespace ItemEquipmentService

namespace ItemInventoryService {
/// The next slots of the bag, for the price that the player has agreed to.
bool ExpandInventory(RequestGuard& guard, int price, Answered answered = {});
} // namespace ItemInventoryService

namespace ItemDestroyService {
bool DestroyItem(RequestGuard& guard, std::shared_ptr<UserItemData> item, Answered answered = {}); // the whole stack
} // namespace ItemDestroyService
