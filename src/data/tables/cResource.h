#pragma once
#include <string>

/// Folders, preference keys and save-file names that several subsystems share.
namespace cResource {

inline const std::string ServerKey = "mServerType"; // preference: the address that the data came from

/// The app's temporary-cache folder: base of the data bases and of the save files.
std::string TemporaryCachePath();

} // namespace cResource
