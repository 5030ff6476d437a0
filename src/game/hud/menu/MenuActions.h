#pragma once
#include "engine/Ref.h"

class OrvaneUIControl;

/// Steps of BFMenuUI::OpenUI without their checks, for buttons that have checks of their own.
namespace MenuActions {

Ref<OrvaneUIControl> OpenNightmareQuest(); // away from its maps, the way there
Ref<OrvaneUIControl> OpenNightmareExchange();
Ref<OrvaneUIControl> OpenOwnGuild(); // or the search for one
void EnterOwnHouse();
Ref<OrvaneUIControl> RefuseMarket(); // tells why the character may not trade yet; null if it may

} // namespace MenuActions
