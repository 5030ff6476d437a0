#include "engine/device/ProtectedStorage.h"

#include "engine/Engine.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

TEST(ProtectedStorageTest, SecretsSurviveButNobodyElseReadsOrChangesThem) {
    Engine engine;
    const std::string folder = testing::TempDir() + "/secrets";
    AppFolders::Set("", folder);
    ProtectedStorage::SetText("id", "name");
    ProtectedStorage::SetText("word", "hidden");
    ProtectedStorage::Remove("id");
    EXPECT_EQ(ProtectedStorage::GetText("word"), "hidden");
    EXPECT_EQ(ProtectedStorage::GetText("id"), "");

    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        EXPECT_EQ(ReadFile(file.path()).find("hidden"), std::string::npos);
        EXPECT_EQ(file.status().permissions() & std::filesystem::perms(077), std::filesystem::perms::none);
    }
    std::string sealed = ReadFile(folder + "/secrets");
    sealed[sealed.size() / 2] ^= 1;
    WriteFile(folder + "/secrets", sealed);
    PlatformLog::SetReceiver([](LogKind, std::string_view) {});
    EXPECT_EQ(ProtectedStorage::GetText("word"), "");
    PlatformLog::SetReceiver(nullptr);
    std::filesystem::remove_all(folder);
}

} // namespace
