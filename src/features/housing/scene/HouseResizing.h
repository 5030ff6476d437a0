#pragma once
#include "ground/net/RequestGuard.h"

/// The owner changes the size of the house that shows, by HouseCommands::OnReuqestHouseExtend.
namespace HouseResizing {

enum class Change : uint8_t { Widen = 1, AddFloor = 2, Narrow = 3 }; // as the server numbers them

int Refusal(Change widenOrNarrow, int floor); // a text id; 0 if it is possible
int Price(Change change);                     // in gold
/// After a finished upgrade. It waits until the window with what that brings has been read.
void AnnounceUpgrade();

} // namespace HouseResizing
