#pragma once
#include <string>

class Files;

/// The bundles that the build has packed from `assets` and `sample/assets`.
namespace SampleBundles {

/// Offers them and their list for download, the same ones for each quality.
void Offer(Files& files);

/// For tests: puts all of them into the manager's table, as the downloads would.
void Mount();
/// For tests: the files below a folder, as they are, take a bundle's place.
void MountFolder(const std::string& bundleName, const std::string& folder);

} // namespace SampleBundles
