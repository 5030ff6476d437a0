#pragma once

/// Guide goals that require more than looking at a window.
namespace GuideTrigger {
constexpr int Guild = 18, GuildShop = 172, ChangeName = 610;
constexpr bool AsksForGuild(int trigger) { return trigger == Guild || trigger == GuildShop; }
} // namespace GuideTrigger
