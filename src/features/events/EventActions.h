#pragma once
#include <string>

/// Actions of events and their banners.
namespace EventActions {

/// Only web addresses are accepted, since other URLs could start an app or open a file.
bool IsWebAddress(const std::string& url);
void OpenLink(const std::string& url); // does nothing if the URL isn't a web address
/// Makes the hero walk to the NPC automatically. If `mapIndex` is 0 or less, the NPC is on the current map.
void WalkToNpc(int npcId, int mapIndex = 0);

} // namespace EventActions
