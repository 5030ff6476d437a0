#pragma once
#include <cstdint>

namespace Device {
// In bytes.
int64_t TotalMemory();
int64_t AvailableMemory();
} // namespace Device
