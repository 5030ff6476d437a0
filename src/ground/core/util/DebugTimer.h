#pragma once
#include <string_view>

/// Marks code whose running time could be measured. Measuring is switched off.
namespace DebugTimer {

void Init();
bool CheckBalance(); // whether Init has run; logs an error if not
constexpr long long GetHashCode(int preHash) {
    const auto wide = static_cast<unsigned long long>(preHash);
    return static_cast<long long>(wide * 104718 * 104711 + wide + 0x84EEB8AE808D68D9);
}

inline bool Enlist(bool forceHash, int hashValue) { return false; }
inline long long GetElapsedTime(bool forceHash, int hashValue) { return 0; }
inline void WriteElapsedTime(bool forceHash, int hashValue, std::string_view additionalLogInfo) {}

} // namespace DebugTimer
