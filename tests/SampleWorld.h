#pragma once
#include "core/config/CustomConfig.h"
#include "engine/Engine.h"
#include "engine/device/AppFolders.h"
#include "sample/server/SampleData.h"
#include "settings/UserGameSettings.h"

#include <filesystem>
#include <gmock/gmock.h>

/// A run in English in which every table manager has read the sample world (sample/data/README.md).
class SampleWorld : public testing::Test {
protected:
    SampleWorld() {
        AppFolders::Set("", folder);
        UserGameSettings::SetLanguageSetting(2);
        CustomConfig::LoadDefault();
        SampleData::Load();
    }
    ~SampleWorld() override { std::filesystem::remove_all(folder); }

    const std::string folder = testing::TempDir() + "SampleWorld";
    Engine engine;
};
