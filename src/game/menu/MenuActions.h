#pragma once
#include "engine/Ref.h"

class OrvaneUIControl;

/// Actions shared by several buttons. The menu's own checks are in MenuEntries.cpp; other buttons make their own.
namespace MenuActions {

Ref<OrvaneUIControl> OpenNightmareQuest(); // on other maps, leads the player there
Ref<OrvaneUIControl> OpenNightmareExchange();
Ref<OrvaneUIControl> OpenOwnGuild(); // or the guild search, if there is none
void EnterOwnHouse();
bool MayTrade();                     // whether the player can use the market
Ref<OrvaneUIControl> RefuseMarket(); // if the hero can't trade yet, says why and returns the message; otherwise null
Ref<OrvaneUIControl> RefuseBelow(int level); // the same, for heroes below this level

} // namespace MenuActions
