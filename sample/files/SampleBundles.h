#pragma once
#include <string>

class Files;

/// The bundles that the build has packed from `assets` and `sample/assets`.
namespace SampleBundles {

/// Offers them and their list for download. Each quality level gets the same ones.
void Offer(Files& files);

/// For tests: registers them all with the bundle manager, as the downloads would.
void Mount();
/// For tests: replaces a bundle by the unpacked files of a folder.
void MountFolder(const std::string& bundleName, const std::string& folder);

} // namespace SampleBundles
