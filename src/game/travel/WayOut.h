#pragma once
#include "ground/ui/framework/manager/UIPriorType.h"

#include <functional>

/// Leaving a dungeon, the arena, a house, a wedding or a field with a time limit.
namespace WayOut {

/// Asks the player, and calls `leave` if they agree. The confirmation popup is closed if the hero leaves the place by
/// other means.
void Ask(int text, std::function<void()> leave, UIPriorType priorType = UIPriorType::normal);

// The server may refuse to let the player leave. After the first refusal, the player stays and can try again; after the
// second, the player leaves anyway.

/// Call after each refusal. Returns true if the player is now returning to the field over a new connection.
bool LeadsOnFromRefusal();
/// Call if the room can't be shown. Then the player leaves even if the server refuses only once.
void NeedsNoConsent();

} // namespace WayOut
