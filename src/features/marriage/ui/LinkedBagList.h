#pragma once
#include "features/items/bag/pick/PopupInventoryListUI.h"

/// A list of items from the bag next to a window that needs them. Closing one also closes the other.
namespace LinkedBagList {

Ref<PopupInventoryListUI> Open(Ref<OrvaneUIControl> window, const std::vector<int>& items,
                               PopupInventoryListUI::OnSelect onSelect,
                               bool isPlain = false); // isPlain: without selection marks and close button
void Close(Ref<OrvaneUIControl>& list);               // closes only the list, not the window
std::vector<int> IdsOfType(int itemType);             // ids of all items of a type, whether the player owns them or not

} // namespace LinkedBagList
