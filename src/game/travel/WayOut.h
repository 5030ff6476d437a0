#pragma once
#include "ground/ui/framework/manager/UIPriorType.h"

#include <functional>

/// The way out of a dungeon, the arena, a house, a wedding or a field with a time limit.
namespace WayOut {

/// Asks first. The question goes with the place that it is about.
void Ask(int text, std::function<void()> leave, UIPriorType priorType = UIPriorType::normal);

// The server may refuse to let the player out. The first refusal changes nothing, so that he can try again; another
// leads out all the same.

/// Call it with each refusal. True: the player is on the way back to the field, over a new connection.
bool LeadsOnFromRefusal();
/// The room can't be shown: even the first refusal leads out.
void NeedsNoConsent();

} // namespace WayOut
