#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Pack {

/// Returns the paths of all files below a folder, sorted; empty if there is no such folder.
std::vector<std::string> FilesBelow(const std::string& folder);
/// Creates missing folders, and doesn't touch a file that has these bytes already. Throws if it fails.
void Save(const std::string& file, std::string_view bytes);

} // namespace Pack
