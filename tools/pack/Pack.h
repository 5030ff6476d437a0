#pragma once
#include <map>
#include <string>
#include <vector>

/// Makes what the client loads from what people write (Converter.h), and redoes only what changed.
namespace Pack {

struct Settings {
    /// In each, a folder with a bundle's name ("Public/ICON") holds that bundle's sources; all else is built in.
    std::vector<std::string> roots;
    /// Gets `assets`, the built-in files; `bundles`, with the patch list; and `converted`, kept for the next time.
    std::string target;
    std::string toolVersion; // another one redoes everything
};
struct Work {
    int converted = 0, zipped = 0;
};
/// A mistake in a source throws, with the source's name.
Work Run(const Settings& settings);

/// The bytes of a bundle (engine/bundles/BundleFile.h) with these files, by their paths.
std::string Zip(const std::string& bundleName, const std::map<std::string, std::string>& files, int format = 1);

} // namespace Pack
