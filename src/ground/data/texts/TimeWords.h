#pragma once
#include "engine/DateTime.h"

/// Times and dates in the player's language. (For a running countdown use a CountdownText.)
namespace TimeWords {

/// A duration in its two largest units, leaving out a unit that is 0: "2 d 3 h", "4 min 59 s", "5 h".
std::string Lasting(TimeSpan time);
/// The game's text with this id, with the duration as "{time}". It can also contain {day}, {hour}, {minute} and
/// {second}.
std::string Filled(int textId, TimeSpan time);
/// Like Filled, for texts that count only minutes and seconds: for two hours, "{minute}:{second}" is "120:00".
std::string FilledByMinutes(int textId, TimeSpan time);

std::string Date(DateTime date);   // "2026-12-31"
std::string Moment(DateTime date); // "2026-12-31 18:30"
/// The last day of something that ends at `end`: if that is midnight, it is the day before.
inline DateTime LastDay(DateTime end) { return end - TimeSpan(end > DateTime() ? 1 : 0); }

} // namespace TimeWords
