#include "tools/pack/Disk.h"

#include "engine/device/Files.h"

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

std::vector<std::string> Pack::FilesBelow(const std::string& folder) {
    std::vector<std::string> files;
    std::error_code noFolder;
    for (const auto& entry : fs::recursive_directory_iterator(folder, noFolder))
        if (entry.is_regular_file()) files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

void Pack::Save(const std::string& file, std::string_view bytes) {
    std::error_code noFile;
    if (fs::file_size(file, noFile) == bytes.size() && ReadFile(file) == bytes) return;
    fs::create_directories(fs::path(file).parent_path());
    if (!(std::ofstream(file + ".new", std::ios::binary) << bytes << std::flush))
        throw std::runtime_error("can't write " + file);
    fs::rename(file + ".new", file);
}
