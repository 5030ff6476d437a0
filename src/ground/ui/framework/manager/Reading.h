#pragma once
#include <functional>

class OrvaneUIControl;

/// Whether the player has something before him that a notice, a talk or another window would disturb: an open window,
/// but not one that only waits in hiding, as a party dungeon's room does, nor an upright phone's chat, which stands
/// below the field. `isNoMatter` leaves out more.
bool IsReading(const std::function<bool(const OrvaneUIControl&)>& isNoMatter = {});
