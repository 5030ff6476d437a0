#pragma once
#include <string>

/// Folders, preference keys and save-file names that several subsystems share.
namespace cResource {

/// The app's temporary-cache folder: base of the data bases and of the save files.
std::string TemporaryCachePath();

} // namespace cResource
