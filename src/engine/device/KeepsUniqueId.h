#pragma once
namespace Device {
/// Whether the id is stored for the next run. If it is missing on the disk, this tries to write it again.
bool KeepsUniqueId();
} // namespace Device
