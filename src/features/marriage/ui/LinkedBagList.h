#pragma once
#include "features/items/bag/pick/PopupInventoryListUI.h"

/// The list of what a window can take from the bag, beside it. Whichever closes takes the other along.
namespace LinkedBagList {

Ref<PopupInventoryListUI> Open(Ref<OrvaneUIControl> window, const std::vector<int>& items,
                               PopupInventoryListUI::OnSelect onSelect,
                               bool isPlain = false); // a plain one has no mark and no way out of its own
void Close(Ref<OrvaneUIControl>& list);               // without the window
std::vector<int> IdsOfType(int itemType);             // all items of a type, owned or not

} // namespace LinkedBagList
