#pragma once
#include <memory>

class UserItemData;

/// The use button in an item's details. Depending on the item's type (see the table in the .cpp), it asks for
/// confirmation, explains why the item can't be used, opens a window, or uses the item immediately.
namespace CommonDetailPresenter {
void UseConsumableItem(const std::shared_ptr<UserItemData>& targetItem);
}
