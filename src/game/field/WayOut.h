#pragma once

/// For the server's refusal to let the player out of a dungeon, the arena, a house or a wedding. The first one changes
/// nothing, so that the player can try again; another leads out all the same.
namespace WayOut {

/// Call it with each refusal. True: the player is on the way back to the field, over a new connection.
bool LeadsOnFromRefusal();
/// The room can't be shown: even the first refusal leads out.
void NeedsNoConsent();

} // namespace WayOut
