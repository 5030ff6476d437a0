#pragma once
#include <string>

/// The folders of the app's files, without a slash at the end.
namespace AppFolders {

std::string Assets();         // files installed with the app; read only
std::string Packaged();       // bundles in a build that includes them; read only
std::string Persistent();     // files that the app keeps; created on first use
std::string TemporaryCache(); // files that the system may delete

/// Uses other folders during this run. An empty path leaves that folder unchanged.
void Set(std::string assets, std::string persistent = {});

} // namespace AppFolders
