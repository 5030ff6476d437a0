#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Pack {

/// Their paths, sorted; none if there is no such folder.
std::vector<std::string> FilesBelow(const std::string& folder);
/// Makes the file's folders, and leaves a file alone that has these bytes already. Throws if it can't.
void Save(const std::string& file, std::string_view bytes);

} // namespace Pack
