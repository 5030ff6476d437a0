#pragma once
#include <string>

class Files;

/// The bundles that the build has packed from `assets` and `sample/assets`.
namespace SampleBundles {

/// Offers the bundles, their list and some separate pictures for download. All quality levels get the same bundles.
void Offer(Files& files);

/// For tests and tools: registers all bundles with the bundle manager, as if they had been downloaded.
void Mount();
/// For tests: replaces a bundle by the unpacked files of a folder.
void MountFolder(const std::string& bundleName, const std::string& folder);

} // namespace SampleBundles
