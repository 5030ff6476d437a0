#include "tests/client/ClientTest.h"

namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::Not;

class WorldFolderTest : public ClientTest {
protected:
    /// With a shell's line in the client's place, whose $1 to $6 are --server FILE --saves FOLDER --store FOLDER.
    int Play(const std::string& client, const std::string& options = "") {
        WriteFile(folder + "/client", client);
        return Run("sample-server sh \"$OWN/client\" --world \"$OWN/worlds\" " + options);
    }
    /// Whether the phone has what an earlier run has saved there.
    bool IsKnown(const std::string& options = "") { return Play("test -f \"$4/news\"", options) == 0; }
    void SaveNews() { ASSERT_EQ(Play("mkdir \"$4\" && touch \"$4/news\""), 0) << output; }

    const std::string worlds = folder + "/worlds", world = worlds + "/edition-11/world.json";
};

TEST_F(WorldFolderTest, EachEditionHasAWorldThatOnlyItsOwnerSees) {
    SaveNews();
    EXPECT_EQ(output, "");
    EXPECT_TRUE(IsKnown());
    EXPECT_FALSE(IsKnown("--edition 2"));
    EXPECT_TRUE(IsKnown("--edition 11"));
    EXPECT_TRUE(fs::is_empty(temporary));
    EXPECT_EQ(fs::status(worlds + "/edition-11").permissions(), fs::perms::owner_all);
}

TEST_F(WorldFolderTest, ANewWorldPutsTheOldOneWhereItCanStillBePlayed) {
    SaveNews();
    EXPECT_FALSE(IsKnown("--new"));
    const std::string option = "--world ", aside = output.substr(output.find(option) + option.size());
    EXPECT_EQ(Run("sample-server sh \"$OWN/client\" --world " + aside), 0) << output;
    EXPECT_FALSE(IsKnown());
}

TEST_F(WorldFolderTest, NobodyElsePlaysItMeanwhile) {
    EXPECT_EQ(Play("exec sample-server true --world \"$OWN/worlds\" --new"), 1);
    EXPECT_THAT(output, HasSubstr("is being played already"));
    EXPECT_EQ(Play("exec sample-server true --world \"$OWN/worlds\" --edition 2"), 0) << output;
}

TEST_F(WorldFolderTest, ADamagedWorldIsPutAside) {
    SaveNews();
    for (const std::string damaged : {"", "{", "{\"accounts\": 3"}) {
        WriteFile(world, damaged);
        EXPECT_FALSE(IsKnown());
        EXPECT_THAT(output, HasSubstr("can't be read"));
        SaveNews();
        EXPECT_TRUE(IsKnown()) << output;
    }
}

TEST_F(WorldFolderTest, AFullDiskIsToldAndLeavesTheLastGoodState) {
    SaveNews();
    const std::string before = ReadFile(world);
    EXPECT_EQ(Run("trap '' XFSZ; ulimit -f 2; sample-server true --world \"$OWN/worlds\""), 0);
    EXPECT_THAT(output, HasSubstr("The world can't be kept now"));
    EXPECT_EQ(ReadFile(world), before);
    EXPECT_TRUE(IsKnown());
    EXPECT_EQ(output, "");
}

/// With the real client.
struct LastingGameTest : WorldFolderTest {
    const std::string client = "client \"$@\" --language EN --no-tutorial --frames 1 --taps ",
                      begin = "'I agree to the terms of service,Term2,Accept,Touch to start,Play as a guest,OK,";
};

// The terms are accepted, and there is nothing to download.
TEST_F(LastingGameTest, TheHeroIsInTownTomorrow) {
    const std::string back = client + "'Touch to start,Start,...'";
    ASSERT_EQ(Play(client + begin + "selectBtn,Next,inputTxt=Rowan,Next,Start,...'"), 0) << output;
    EXPECT_EQ(Play(back + "; kill -KILL $PPID"), 128 + SIGKILL) << output;
    EXPECT_EQ(Play(back), 0) << output;
    EXPECT_EQ(output, "");
}

// The phone has saved its login, and the server is cut off before it has.
TEST_F(LastingGameTest, AGuestOfTheLastSecondsIsLetInAgain) {
    Play(client + begin + "selectBtn' & until test -s \"$4/secrets\"; do :; done; kill -KILL $! $PPID");
    EXPECT_EQ(Play(client + "'Touch to start,OK,selectBtn'"), 0) << output;
    EXPECT_EQ(output, "");
}

// The player's own command, without what it builds.
TEST_F(WorldFolderTest, OnlyWhatIsPlayedInEarnestIsKept) {
    for (const char* each : {"cmake", "build/play"}) fs::create_directories(folder + "/" + each);
    fs::copy_file("play", folder + "/play");
    WriteFile(folder + "/cmake/build.sh", "cd \"$OWN\"; build() { :; }; say() { :; }");
    WriteFile(folder + "/build/play/sample-server", "#!/bin/sh\necho \"$@\"");
    fs::permissions(folder + "/build/play/sample-server", fs::perms::owner_all);
    const auto command = [&](const std::string& options) {
        EXPECT_EQ(Run("XDG_DATA_HOME=/data HOME=/home bash \"$OWN/play\" " + options), 0) << output;
        return output;
    };
    for (const std::string inEarnest : {"", "--new", "--two --edition 2", "--language KR --verbose"})
        EXPECT_THAT(command(inEarnest), testing::EndsWith(" --world /data/orvane\n"));
    for (const std::string trial : {"--veteran", "--no-tutorial", "--two --minigame", "--tool icons", "--taps Bag",
                                    "--shot a.png", "--frames 1", "--veteran --world w1"})
        EXPECT_THAT(command(trial), Not(HasSubstr("orvane"))) << trial;
    EXPECT_EQ(Run("unset XDG_DATA_HOME; HOME=/home bash \"$OWN/play\""), 0);
    EXPECT_THAT(output, HasSubstr("--world /home/.local/share/orvane"));
}

} // namespace
