#pragma once
#include <functional>

class OrvaneUIControl;

/// Whether the player is looking at something that a notice, a talk or another window would disturb. That is any open
/// window, except hidden ones that only wait, such as a party dungeon's room, and the chat in portrait, which is below
/// the field. `isNoMatter` can exclude more windows.
bool IsReading(const std::function<bool(const OrvaneUIControl&)>& isNoMatter = {});
