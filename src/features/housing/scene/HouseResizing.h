#pragma once
#include "ground/net/RequestGuard.h"

/// Lets the owner change the size of the current house, with HouseCommands::OnReuqestHouseExtend.
namespace HouseResizing {

enum class Change : uint8_t { Widen = 1, AddFloor = 2, Narrow = 3 }; // the server's numbers

// the text that explains why the change isn't possible; 0 if it is possible
int Refusal(Change widenOrNarrow, int floor);
int Price(Change change);                     // in gold
/// Announces a finished upgrade, after the player has closed the window that shows its benefits.
void AnnounceUpgrade();

} // namespace HouseResizing
