#pragma once
#include <functional>

class OrvaneUIControl;

/// Whether the player is busy with a window, so that a notice, a talk or another window would disturb them. All open
/// windows count, except hidden ones that only wait, such as a party dungeon's room, and the chat in portrait, which is
/// below the field. `isNoMatter` can exclude more windows.
bool IsReading(const std::function<bool(const OrvaneUIControl&)>& isNoMatter = {});
