#pragma once
#include "sample/server/account/Belongings.h"

/// Adds the ids of all options that an item of this group can get.
void GatherOptions(int group, std::vector<int16_t>& options);
/// Gives a new item as many options as the client shows for its kind: one from each fixed group, then others. They
/// depend only on the item's serial number, so that choosing them doesn't change other random results.
void ChooseOptions(OwnedItem& item);
