#pragma once
namespace Device {
/// Whether the next run will find it. One that the disk has lost, or had no room for, is written again.
bool KeepsUniqueId();
} // namespace Device
