#pragma once
#include "engine/Ref.h"

class OrvaneUIControl;

/// What these goals ask for is more than to look at a window.
namespace GuideTrigger {
constexpr int Guild = 18, GuildShop = 172, ChangeName = 610;
constexpr bool AsksForGuild(int trigger) { return trigger == Guild || trigger == GuildShop; }
}

/// Opens what a guide goal is about, by its id: a row of the .cpp's table, else the window type of that key.
Ref<OrvaneUIControl> OpenGuideTrigger(int id);
