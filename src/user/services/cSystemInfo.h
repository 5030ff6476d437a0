#pragma once
#include "engine/PerRun.h"
#include "engine/device/Memory.h"

/// The device's memory, in MiB.
namespace cSystemInfo {

inline int getTotalMemory() { return static_cast<int>(Device::TotalMemory() >> 20); }
inline int getAvailMemory() { return static_cast<int>(Device::AvailableMemory() >> 20); }

inline PerRun<int> totalMemoty{-1};
/// Only measured once per run.
inline int systemMemorySize() { return *totalMemoty == -1 ? *totalMemoty = getTotalMemory() : *totalMemoty; }

} // namespace cSystemInfo
