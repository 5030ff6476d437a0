#include "engine/device/Files.h"
#include "engine/draw/Picture.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <sys/wait.h>

namespace fs = std::filesystem;
using testing::HasSubstr;

namespace {

/// Runs the real programs, without a display.
class ClientTest : public testing::Test {
protected:
    ClientTest() { fs::create_directories(temporary); }
    ~ClientTest() override { fs::remove_all(folder); }

    /// The exit code of a shell command that finds both programs by their names.
    int Run(const std::string& command) {
        const std::string programs = fs::read_symlink("/proc/self/exe").parent_path();
        const std::string line = "export PATH='" + programs + "':$PATH TMPDIR='" + temporary + "' OWN='" + folder +
                                 "'; unset TEST_TMPDIR; (" + command + ") >\"$OWN/output\" 2>&1";
        const int status = std::system(line.c_str());
        output = ReadFile(folder + "/output");
        return WEXITSTATUS(status);
    }
    Picture Shot(const std::string& name) { return Picture::FromPng(ReadFile(folder + "/" + name + ".png")); }

    const std::string folder = testing::TempDir() + "ClientTest", temporary = folder + "/temporary";
    std::string output;
};

/// What stands out from the background in a line of the picture, right of the languages' names.
struct Line {
    Line(const Picture& shot, int middle) {
        for (int y = middle - 18; y < middle + 18; y++)
            for (int x = 290; x < shot.width; x++) {
                const Color32 pixel = shot.At(x, y);
                if (pixel != shot.At(0, 0)) lit.push_back((y - middle) * shot.width + x);
                paper += pixel == Color32(0xf6, 0xee, 0xd8, 255);
                green += pixel.g > 200 && pixel.r < 120;
            }
    }
    std::vector<int> lit;
    int paper = 0, green = 0;
};
constexpr int edition = 662, state = 590, progress = 554, result = 108, version = 36;
int SampleOf(int language) { return 533 - 43 * language; }

TEST_F(ClientTest, LoadsTheSampleWorldAndShowsATextOfEachLanguage) {
    // Two clients side by side, on one server, which takes long to make its world.
    WriteFile(folder + "/both", R"(
        client "$@" --language EN --frames 2 --shot "$OWN/EN.png" &
        client "$@" --language TH --frames 2 --shot "$OWN/TH.png" --saves "$OWN/saves"
        thai=$?
        wait $! && exit $thai)");
    ASSERT_EQ(Run("sample-server sh \"$OWN/both\""), 0) << output;
    const Picture english = Shot("EN"), thai = Shot("TH");
    ASSERT_EQ(english.width, 1280);
    ASSERT_EQ(english.height, 720);
    ASSERT_GT(Line(english, result).green, 300) << output; // a text of the loaded tables
    for (const int each : {edition, state, progress, version}) EXPECT_GT(Line(english, each).lit.size(), 200u) << each;

    ASSERT_EQ(thai.pixels.size(), english.pixels.size());
    EXPECT_GT(Line(thai, result).green, 300) << output;
    EXPECT_TRUE(Line(thai, result).lit != Line(english, result).lit);
    std::set<size_t> inks;
    for (int language = 1; language <= 8; language++) {
        const Line sample(english, SampleOf(language));
        EXPECT_GT(sample.lit.size(), 2000u) << language;
        EXPECT_TRUE(sample.lit == Line(thai, SampleOf(language)).lit) << language;
        inks.insert(sample.lit.size());
    }
    EXPECT_EQ(inks.size(), 8u); // no language shows another's text
    EXPECT_TRUE(fs::is_empty(temporary));
}

TEST_F(ClientTest, SaysSoWhenNoServerIsThere) {
    WriteFile(folder + "/server.json", R"({"ResDownPORT": 1})");
    ASSERT_EQ(Run(R"(client --server "$OWN/server.json" --saves "$OWN/saves" --frames 2 --shot "$OWN/alone.png")"), 0)
        << output;
    const Picture shot = Shot("alone");
    ASSERT_EQ(shot.width, 1280);
    EXPECT_GT(Line(shot, edition).lit.size(), 200u);
    EXPECT_EQ(Line(shot, result).lit.size(), 0u);
    EXPECT_GT(Line(shot, shot.height / 2).paper, 5000); // of a popup
}

TEST_F(ClientTest, TheServerEndsAsItsClientDoesAndLeavesNothing) {
    const std::pair<std::string, int> clients[] = {
        {"sh -c 'test -s \"$1\" && ! grep -rq \"PRIVATE KEY\" \"$TMPDIR\" && exit 7'", 7},
        {"sh -c 'kill -KILL $$'", 128 + SIGKILL},
        {"sh -c 'kill -TERM $PPID; exec sleep 200'", 128 + SIGTERM}, // what would end the server ends the client first
        {"./no-such-client", 127},
    };
    for (const auto& [client, code] : clients) {
        EXPECT_EQ(Run("cd \"$OWN\" && sample-server " + client), code) << client << output; // with no world to make
        EXPECT_TRUE(fs::is_empty(temporary)) << client;
    }
}

TEST_F(ClientTest, AMistakeInASampleTableIsNamedBeforeTheClientStarts) {
    fs::create_directories(folder + "/sample/data/EMAIN");
    WriteFile(folder + "/sample/data/EMAIN/BasisData.txt", "id | value\n---\n1 | many\n");
    EXPECT_EQ(Run("cd \"$OWN\" && sample-server true"), 1);
    EXPECT_THAT(output, HasSubstr("BasisData, line 3"));
}

} // namespace
