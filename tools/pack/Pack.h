#pragma once
#include <map>
#include <string>
#include <vector>

/// Converts the files that people write into those that the client loads (Converter.h). Only redoes what has changed.
namespace Pack {

struct Settings {
    /// The source folders. Files in a subfolder named like a bundle ("Public/ICON") go into that bundle, all others are
    /// built into the app.
    std::vector<std::string> roots;
    /// The output folder. Its `assets` gets the built-in files, `bundles` the bundles and the patch list, and
    /// `converted` caches results for the next run.
    std::string target;
    std::string toolVersion; // a different version converts everything again
};
struct Work {
    int converted = 0, zipped = 0;
};
/// Throws if a source has a mistake; the message names the source.
Work Run(const Settings& settings);

/// Returns the bytes of a bundle (engine/bundles/BundleFile.h) with these files, given by path.
std::string Zip(const std::string& bundleName, const std::map<std::string, std::string>& files, int format = 1);

} // namespace Pack
