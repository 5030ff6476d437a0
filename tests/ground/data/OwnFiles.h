#pragma once
#include "engine/Engine.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "ground/core/edition/Project.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/db/SerializationConstants.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <gmock/gmock.h>

/// A run with its own game database and assets: fonts, shaders, skin and settings, but no texts or tables.
class OwnFiles : public testing::Test {
protected:
    OwnFiles() {
        std::filesystem::create_directories(assets);
        for (const std::string part :
             {"/Font", "/Shaders", "/Sprites", "/Prefabs", "/DefaultConfig", "/OrvaneServerInfo.json"})
            std::filesystem::copy(AppFolders::Assets() + part, assets + part, std::filesystem::copy_options::recursive);
        WriteFile(assets + "/LocalLanguageTable.txt", "");
        AppFolders::Set(assets, folder);
        AllowError("no ProjectSettings"); // until a test chooses its edition
        SerializationConstants::SetAES_IV("0123456789abcdef0123456789abcdef");
    }
    ~OwnFiles() override { std::filesystem::remove_all(folder); }

    void Edition(const std::string& name) {
        WriteFile(assets + "/ProjectSettings.json", R"({"projectIndex": ")" + name + "\"}");
        Project::Init();
    }
    static void Write(const std::string& sql) {
        SQLDataBase(SQLDataBaseType::RESOURCE, OrvaneMainDBType::GameDB->filePath(), SerializationConstants::AES_IV())
            .ExecQuery(sql);
        OrvaneDB::Instance().Clear();
    }

    const std::string folder = testing::TempDir() + "OwnFiles", assets = folder + "/assets";
    LoggedErrors errors;
    Engine engine;
};
