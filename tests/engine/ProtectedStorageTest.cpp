/*
 * Checks that protected texts and the unique id outlast a restart, a full disk and deleted files,
 * and that a saved file neither shows a text nor gets away with a change. UnsavedTest replaces the
 * engine to imitate a restart and compares the values from before and after it.
 */
#include "engine/device/ProtectedStorage.h"

#include "engine/Engine.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/KeepsUniqueId.h"
#include "tests/support/ground/FullDisk.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

TEST(ProtectedStorageTest, SecretsAreSavedButOthersCantReadOrChangeThem) {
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
        // The octal mask 077 covers the rights of the group and of others: 0600 & 077 is 0, while
        // 0640 & 077 leaves 040 and fails.
        EXPECT_EQ(file.status().permissions() & std::filesystem::perms(077), std::filesystem::perms::none);
    }
    std::string sealed = ReadFile(folder + "/secrets");
    // A single flipped bit is enough: the text must then read as missing, not as something
    // altered.
    sealed[sealed.size() / 2] ^= 1;
    WriteFile(folder + "/secrets", sealed);
    PlatformLog::SetReceiver([](LogKind, std::string_view) {});
    EXPECT_EQ(ProtectedStorage::GetText("word"), "");
    PlatformLog::SetReceiver(nullptr);
    std::filesystem::remove_all(folder);
}

class UnsavedTest : public testing::Test {
protected:
    UnsavedTest() { StartAgain(); }
    ~UnsavedTest() override {
        // The engine ends before the folder is removed, since its end may still write there.
        engine.reset();
        std::filesystem::remove_all(folder);
    }
    void StartAgain() {
        engine.reset();
        engine = std::make_unique<Engine>();
        AppFolders::Set("", folder);
    }
    const std::string folder = testing::TempDir() + "unsaved";
    std::unique_ptr<Engine> engine;
};

TEST_F(UnsavedTest, DataThatDidntFitOnTheDiskIsSavedLater) {
    ExpectError("can't write");
    std::string id;
    {
        // The disk is full just inside this block. Until the restart below finds room again, the
        // values exist only in memory.
        const FullDisk full(0);
        id = Device::UniqueId();
        ProtectedStorage::SetText("word", "hidden");
        EXPECT_FALSE(Device::KeepsUniqueId());
        EXPECT_EQ(Device::UniqueId(), id);
        EXPECT_EQ(ProtectedStorage::GetText("word"), "hidden");
    }
    StartAgain();
    EXPECT_EQ(Device::UniqueId(), id);
    EXPECT_EQ(ProtectedStorage::GetText("word"), "hidden");
}

TEST_F(UnsavedTest, FilesDeletedDuringPlayAreWrittenAgain) {
    const std::string id = Device::UniqueId();
    ProtectedStorage::SetText("word", "hidden");
    // No value is set after this, so the files must be written again even though nothing in them
    // has changed.
    std::filesystem::remove_all(folder);
    Engine::SetPaused(true);
    StartAgain();
    EXPECT_EQ(Device::UniqueId(), id);
    EXPECT_EQ(ProtectedStorage::GetText("word"), "hidden");
}

} // namespace
