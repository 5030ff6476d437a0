#include "ground/data/tables/cResource.h"

#include "engine/device/AppFolders.h"

#include <filesystem>

std::string cResource::TemporaryCachePath() { return AppFolders::TemporaryCache(); }

std::string cResource::KeptFile(const std::string& name) {
    const std::filesystem::path path = AppFolders::Persistent() + name;
    std::error_code none; // ignored: the file may not exist
    if (!std::filesystem::exists(path, none)) {
        std::filesystem::create_directories(path.parent_path(), none);
        std::filesystem::rename(TemporaryCachePath() + name, path, none);
    }
    return path;
}
