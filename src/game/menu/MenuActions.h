#pragma once
#include "engine/Ref.h"

class OrvaneUIControl;

/// What several buttons do. The menu's own checks stand in MenuEntries.cpp; other buttons have their own.
namespace MenuActions {

Ref<OrvaneUIControl> OpenNightmareQuest(); // away from its maps, the way there
Ref<OrvaneUIControl> OpenNightmareExchange();
Ref<OrvaneUIControl> OpenOwnGuild(); // or the search for one
void EnterOwnHouse();
bool MayTrade();                             // on the market
Ref<OrvaneUIControl> RefuseMarket();         // tells why the character may not trade yet; null if it may
Ref<OrvaneUIControl> RefuseBelow(int level); // the same for a character below this level

} // namespace MenuActions
