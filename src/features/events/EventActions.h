#pragma once
#include <string>

/// Where events and their banners lead.
namespace EventActions {

/// Only a web address is: any other kind could start an app, or open a file.
bool IsWebAddress(const std::string& url);
void OpenLink(const std::string& url); // nothing for what isn't one
/// The character walks there by itself. Without a map (0 or below) the NPC is one of the current map.
void WalkToNpc(int npcId, int mapIndex = 0);

} // namespace EventActions
