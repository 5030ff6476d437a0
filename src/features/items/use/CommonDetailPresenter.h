#pragma once
#include <memory>

class UserItemData;

/// The use button of an item's details: it asks first, explains why not, opens the window that finishes the use, or
/// uses the item at once, as its type wants (the table in the .cpp).
namespace CommonDetailPresenter {
void UseConsumableItem(const std::shared_ptr<UserItemData>& targetItem);
}
