/*
 * Supplies the number that identifies the device and turns byte counts into readable text. The
 * number is made on first use and kept until SetMDN replaces it.
 */
#include "ground/core/util/MDNManager.h"

#include "engine/Format.h"
#include "engine/PerRun.h"
#include "engine/device/Device.h"

namespace MDNManager {

static PerRun<std::string> mdn;

// Takes at most the first 20 characters of the id. After SetMDN with an empty text, the next call
// builds the number from the id again.
std::string MDN() { return mdn->empty() ? *mdn = Device::UniqueId().substr(0, 20) : *mdn; }
void SetMDN(std::string number) { *mdn = std::move(number); }

std::string memoryFormatter(int64_t bytes) {
    const auto amount = static_cast<double>(bytes);
    // The limits are inclusive: 1610612736 bytes give "1.50 GB", while anything below 1 MB is
    // shown in bytes.
    if (bytes >= GB) return Format("{0:F2} GB", amount / GB);
    return bytes >= MB ? Format("{0:F2} MB", amount / MB) : Format("{0:F2} bytes", amount);
}

std::string TotalDiskSpace(bool isInternal) {
    return memoryFormatter(isInternal ? TotalDiskSpaceInBytes() : TotalDiskExternalSpaceInBytes());
}

std::string FreeDiskSpace(bool isInternal) {
    return memoryFormatter(isInternal ? FreeDiskSpaceInBytes() : FreeDiskExternalSpaceInBytes());
}

std::string UsedDiskSpace(bool isInternal) {
    return memoryFormatter(isInternal ? UsedDiskSpaceInBytes() : UsedDiskExternalSpaceInBytes());
}

} // namespace MDNManager
