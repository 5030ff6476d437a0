#pragma once
#include <string_view>

/// Marks where the time that the game takes could be measured. The measuring is switched off.
namespace DebugTimer {

inline bool Enlist(bool forceHash, int hashValue) { return false; }
inline long long GetElapsedTime(bool forceHash, int hashValue) { return 0; }
inline void WriteElapsedTime(bool forceHash, int hashValue, std::string_view additionalLogInfo) {}

}  // namespace DebugTimer
