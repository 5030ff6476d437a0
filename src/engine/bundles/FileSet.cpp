/*
 * Finds files by name or path, ignoring case, and provides such a set for a folder on disk. Add
 * gives each path the next index and enters it under its lower-case name; Find returns these
 * indices, which NameOf and Read accept.
 */
#include "engine/bundles/FileSet.h"

#include "engine/device/Files.h"

#include <algorithm>
#include <filesystem>

namespace {

class FolderFiles final : public FileSet {
public:
    FolderFiles(const std::string& folder, By by) : FileSet(by), top(folder + "/") {
        std::vector<std::string> found;
        // A folder that can't be opened gives an empty set.
        std::error_code error;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(top, error))
            if (entry.is_regular_file(error)) found.push_back(entry.path().native().substr(top.size()));
        // Directory order is unspecified; sorting makes the indices repeatable.
        std::ranges::sort(found);
        for (std::string& path : found) Add(std::move(path));
    }
    std::shared_ptr<const std::string> Read(size_t place) const override {
        return std::make_shared<std::string>(ReadFile(top + Paths()[place]));
    }

private:
    std::string top;
};

} // namespace

std::shared_ptr<const FileSet> FileSet::OfFolder(const std::string& folder, By by) {
    return std::make_shared<FolderFiles>(folder, by);
}

std::string FileSet::LowerCase(std::string_view name) {
    std::string lower(name);
    // Changes ASCII letters only, whatever the locale.
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return lower;
}

std::string_view FileSet::NameOf(size_t place) const {
    std::string_view name = paths[place];
    // Without a slash, npos + 1 wraps to 0. "ui/icon.big.png" gives "icon.big" by name and
    // "ui/icon.big" by path; the dot in "a.b/c" is ignored, as it precedes the slash.
    const size_t start = name.rfind('/') + 1;
    if (const size_t dot = name.rfind('.'); dot != name.npos && dot >= start) name = name.substr(0, dot);
    return by == By::Name ? name.substr(start) : name;
}

void FileSet::Add(std::string path) {
    paths.push_back(std::move(path));
    places[LowerCase(NameOf(paths.size() - 1))].push_back(paths.size() - 1);
}

std::span<const size_t> FileSet::Find(std::string_view name) const {
    const auto found = places.find(LowerCase(name));
    return found == places.end() ? std::span<const size_t>() : found->second;
}
