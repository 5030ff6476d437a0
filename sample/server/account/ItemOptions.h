#pragma once
#include "sample/server/account/Belongings.h"

/// Adds the ids of all options that an item of this group can get.
void GatherOptions(int group, std::vector<int16_t>& options);
/// Gives a new item as many options as its details promise: one from each fixed group, then others. They depend on the
/// serial number only, so that other random results don't change.
void ChooseOptions(OwnedItem& item);
