#pragma once
#include <string>

/// Where the app's files are, each without a slash at its end.
namespace AppFolders {

std::string Assets();         // what comes with the app; read only
std::string Packaged();       // the bundles of a build that needn't download them; read only
std::string Persistent();     // what the app keeps; made on first use
std::string TemporaryCache(); // what the system may clear

/// Other folders for this run; an empty one stays as it is.
void Set(std::string assets, std::string persistent = {});

} // namespace AppFolders
