/*
 * Checks that preferences survive the end of one Engine and the start of the next, and that a file
 * write that fails leaves the old content or nothing behind. Each test works in a temporary
 * folder. StartAgain imitates a restart of the app by replacing the engine, so that values read
 * afterwards have to come from what was saved.
 */
#include "engine/device/Preferences.h"

#include "engine/Engine.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "tests/support/ground/FullDisk.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

class PreferencesTest : public testing::Test {
protected:
    PreferencesTest() {
        std::filesystem::remove_all(folder);
        StartAgain();
    }
    ~PreferencesTest() override { std::filesystem::remove_all(folder); }
    void StartAgain() {
        // The old engine has to end first: assigning directly would build the new one while the
        // old one still exists.
        engine.reset();
        engine = std::make_unique<Engine>();
        AppFolders::Set("", folder);
    }
    const std::string folder = testing::TempDir() + "preferences";
    std::unique_ptr<Engine> engine;
};

TEST_F(PreferencesTest, OutliveARun) {
    Preferences::SetInt("count", -5);
    Preferences::SetFloat("volume", 0.1f);
    Preferences::SetText("name", "\"한글\"\n");
    Preferences::SetInt("gone", 1);
    Preferences::Remove("gone");
    EXPECT_EQ(Preferences::GetInt("count"), -5);
    StartAgain();
    EXPECT_EQ(Preferences::GetInt("count"), -5);
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f);
    EXPECT_EQ(Preferences::GetText("name"), "\"한글\"\n");
    // A value of another kind counts as missing, so the text gives the default 7.
    EXPECT_EQ(Preferences::GetInt("name", 7), 7);
    EXPECT_FALSE(Preferences::Has("gone"));
}

TEST_F(PreferencesTest, AreSavedWhenTheAppGoesToTheBackground) {
    Preferences::SetInt("count", 1);
    // Setting alone writes nothing yet, and a missing file reads as an empty text.
    EXPECT_EQ(ReadFile(folder + "/preferences.json"), "");
    Engine::SetPaused(true);
    EXPECT_EQ(ReadFile(folder + "/preferences.json"), "{\"count\": 1}");
}

TEST_F(PreferencesTest, InvalidFileCountsAsEmpty) {
    ExpectError("preferences: FormatError");
    ASSERT_TRUE(WriteFile(AppFolders::Persistent() + "/preferences.json", "{\"count\": "));
    EXPECT_EQ(Preferences::GetInt("count", 3), 3);
    Preferences::SetInt("count", 4);
    Preferences::Save();
    StartAgain();
    EXPECT_EQ(Preferences::GetInt("count"), 4);
}

TEST_F(PreferencesTest, FailedWriteKeepsTheOldFile) {
    ExpectError("can't write");
    const std::string file = AppFolders::Persistent() + "/data";
    ASSERT_TRUE(WriteFile(file, "old"));
    std::filesystem::create_directory(file + ".new"); // blocks the name of the temporary file
    EXPECT_FALSE(WriteFile(file, "new"));
    EXPECT_EQ(ReadFile(file), "old");
}

TEST_F(PreferencesTest, ValuesSetWhileTheAppEndsAreSaved) {
    Preferences::SetInt("count", 1);
    // The handler runs while the engine ends, so saving has to come after it, or 1 would be read
    // back.
    Engine::OnSuspend().Add(nullptr, [] { Preferences::SetInt("count", 2); });
    StartAgain();
    EXPECT_EQ(Preferences::GetInt("count"), 2);
}

TEST_F(PreferencesTest, WriteToAFullDiskLeavesNoFile) {
    const std::string file = AppFolders::Persistent() + "/data";
    ExpectError("/data");
    // The temporary FullDisk lives until the end of the whole expression, so the disk is full just
    // during this write.
    const bool written = (FullDisk(4), WriteFile(file, "more than fits"));
    EXPECT_FALSE(written);
    // Also fails if a temporary file stays behind.
    EXPECT_TRUE(std::filesystem::is_empty(folder));
}

} // namespace
