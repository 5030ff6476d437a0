#pragma once
#include "sample/server/account/Belongings.h"

/// Adds the ids of all options that a group can give.
void GatherOptions(int group, std::vector<int16_t>& options);
/// Gives a new item as many options as its kind's details promise: one of each fixed group, then others. The serial
/// decides, so that no other dice fall differently.
void ChooseOptions(OwnedItem& item);
