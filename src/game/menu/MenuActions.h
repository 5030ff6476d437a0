#pragma once
#include "engine/Ref.h"

class OrvaneUIControl;

/// Actions shared by several buttons. The menu's own checks are in MenuEntries.cpp; other buttons make their own.
namespace MenuActions {

Ref<OrvaneUIControl> OpenNightmareQuest(); // if the hero isn't on the right map, leads them there
Ref<OrvaneUIControl> OpenNightmareExchange();
Ref<OrvaneUIControl> OpenOwnGuild(); // opens the guild search if the hero has no guild
void EnterOwnHouse();
bool MayTrade();                     // whether the player can use the market
Ref<OrvaneUIControl> RefuseMarket(); // if the hero can't trade yet, says why and returns the message; otherwise null
// if the hero is below this level, says so and returns the message; otherwise null
Ref<OrvaneUIControl> RefuseBelow(int level);

} // namespace MenuActions
