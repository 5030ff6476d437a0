#pragma once
#include "engine/DateTime.h"

/// Times and dates in the player's language. (A clock that counts down before his eyes is a CountdownText.)
namespace TimeWords {

/// How long something lasts, in its two largest units, without one that is 0: "2 d 3 h", "4 min 59 s", "5 h".
std::string Lasting(TimeSpan time);
/// The game's text of this id with that in its "{time}". It may also name {day}, {hour}, {minute} and {second}.
std::string Filled(int textId, TimeSpan time);
/// The same where a text may count all of it in minutes: its "{minute}:{second}" is "120:00" for two hours.
std::string FilledByMinutes(int textId, TimeSpan time);

std::string Date(DateTime date);   // "2026-12-31"
std::string Moment(DateTime date); // "2026-12-31 18:30"
/// What ends at midnight doesn't last into the new day.
inline DateTime LastDay(DateTime end) { return end - TimeSpan(end > DateTime() ? 1 : 0); }

} // namespace TimeWords
