#include "engine/Files.h"
#include "engine/Picture.h"

#include <filesystem>
#include <gtest/gtest.h>

// Runs the real client without a display and looks at the picture that it saves.
TEST(Client, DrawsTheLoginScene) {
    const std::string client = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "client";
    const std::string file = testing::TempDir() + "/shot.png";
    ASSERT_EQ(std::system(("'" + client + "' --frames 20 --shot '" + file + "'").c_str()), 0);
    const Picture shot = Picture::FromPng(ReadFile(file));
    std::filesystem::remove(file);
    ASSERT_EQ(shot.width, 1280);
    ASSERT_EQ(shot.height, 720);

    const auto lit = [&](int fromY, int toY) { // pixels of the middle that stand out
        int count = 0;
        for (int y = fromY; y < toY; y++)
            for (int x = 320; x < 960; x++) count += shot.At(x, y) != shot.At(0, y);
        return count;
    };
    EXPECT_GT(lit(320, 400), 500); // the edition
    EXPECT_GT(lit(50, 100), 100);  // the version
    EXPECT_EQ(lit(150, 250), 0);
}
