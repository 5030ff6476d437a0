#pragma once
#include "core/edition/Project.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"

#include <filesystem>
#include <gtest/gtest.h>

/// Makes this run one of that edition, if it has none yet; a SampleWorld takes its edition as it is made.
inline void SetEdition(ProjectType edition) {
    const std::string assets = AppFolders::Assets(), folder = testing::TempDir() + "Edition" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    WriteFile(folder + "/ProjectSettings.json", R"({"projectIndex": ")" + std::string(EnumName(edition)) + "\"}");
    AppFolders::Set(folder);
    Project::Init();
    AppFolders::Set(assets);
    std::filesystem::remove_all(folder);
    ASSERT_EQ(Project::currentType(), edition);
}
