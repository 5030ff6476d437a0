#include "tests/client/ClientTest.h"

namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::Not;

class WorldFolderTest : public ClientTest {
protected:
    /// Runs a shell script instead of the client. $WORLD is the world's folder, $PHONE the folder of the phone's files.
    int Play(const std::string& client, const std::string& options = "") {
        const std::string find = "for each; do [ \"$last\" != --saves ] || PHONE=$each; last=$each; done\n";
        WriteFile(folder + "/client", "#!/bin/sh\n" + find + "WORLD=${PHONE%/*}\n" + client);
        fs::permissions(folder + "/client", fs::perms::owner_all);
        return Run("sample-server \"$OWN/client\" --world \"$OWN/worlds\" " + options);
    }
    /// Whether the phone still has the file that an earlier run saved.
    bool IsKnown(const std::string& options = "") { return Play("test -f \"$PHONE/news\"", options) == 0; }
    void SaveNews() { ASSERT_EQ(Play("mkdir \"$PHONE\" && touch \"$PHONE/news\""), 0) << output; }

    const std::string worlds = folder + "/worlds", world = worlds + "/edition-11/world.json";
};

TEST_F(WorldFolderTest, EachEditionHasAPrivateWorld) {
    SaveNews();
    EXPECT_EQ(output, "");
    EXPECT_TRUE(IsKnown());
    EXPECT_FALSE(IsKnown("--edition 2"));
    EXPECT_TRUE(IsKnown("--edition 11"));
    EXPECT_TRUE(fs::is_empty(temporary));
    EXPECT_EQ(fs::status(worlds + "/edition-11").permissions(), fs::perms::owner_all);
}

TEST_F(WorldFolderTest, OldWorldStaysPlayableAfterStartingANewOne) {
    SaveNews();
    EXPECT_FALSE(IsKnown("--new"));
    const std::string option = "--world ", aside = output.substr(output.find(option) + option.size());
    EXPECT_EQ(Run("sample-server \"$OWN/client\" --world " + aside), 0) << output;
    EXPECT_FALSE(IsKnown());
}

TEST_F(WorldFolderTest, MistypedOptionsKeepTheCurrentWorld) {
    SaveNews();
    for (const std::string wrong : {"--langauge KR", "KR", "--edition 5", "--two --shot"}) {
        EXPECT_FALSE(IsKnown("--new " + wrong));
        EXPECT_THAT(output, HasSubstr("Usage: play")) << wrong;
    }
    EXPECT_TRUE(IsKnown());
}

TEST_F(WorldFolderTest, WorldCantBePlayedTwiceAtTheSameTime) {
    EXPECT_EQ(Play("exec sample-server true --world \"$OWN/worlds\" --new"), 1);
    EXPECT_THAT(output, HasSubstr("is already being played"));
    EXPECT_EQ(Play("exec sample-server true --world \"$OWN/worlds\" --edition 2"), 0) << output;
}

TEST_F(WorldFolderTest, DamagedWorldIsRestoredFromTheLastBackup) {
    SaveNews();
    EXPECT_TRUE(IsKnown());
    for (const std::string damaged : {"", "{", "{\"accounts\": 3"}) {
        WriteFile(world, damaged);
        EXPECT_TRUE(IsKnown());
        EXPECT_THAT(output, HasSubstr("can't be read"));
    }
    for (const char* each : {"world", "world-before"}) WriteFile(worlds + "/edition-11/" + each + ".json", "{");
    EXPECT_FALSE(IsKnown());
    EXPECT_THAT(output, AllOf(HasSubstr("A new world begins"), Not(HasSubstr("can still be played"))));
    SaveNews();
    EXPECT_TRUE(IsKnown()) << output;
}

/// The server was killed while it was renaming the damaged file.
TEST_F(WorldFolderTest, InterruptedSaveLosesNothing) {
    SaveNews();
    std::string known = ReadFile(world);
    const std::string accounts = R"("accounts":{)";
    known.insert(known.find(accounts) + accounts.size(), R"("rowan":{},)");
    WriteFile(worlds + "/edition-11/world-before.json", known);
    fs::remove(world);
    EXPECT_TRUE(IsKnown());
    EXPECT_THAT(ReadFile(world), HasSubstr(R"("rowan":{)")) << output;
}

TEST_F(WorldFolderTest, FailedSaveIsReportedAndKeepsTheLastState) {
    SaveNews();
    EXPECT_EQ(Play("cd \"$WORLD\" && cp world.json \"$OWN/before\" && mkdir world.json.new"), 0);
    EXPECT_THAT(output, HasSubstr("The world can't be saved now"));
    EXPECT_EQ(ReadFile(world), ReadFile(folder + "/before"));
    fs::remove(world + ".new");
    EXPECT_TRUE(IsKnown());
    EXPECT_EQ(output, "");
}

/// Uses the real client.
struct PersistentGameTest : WorldFolderTest {
    int Tap(const std::string& taps, const std::string& then = "") {
        return Play("cp \"$WORLD/world.json\" \"$OWN/before\"; client \"$@\" --taps '" + taps + "'" + then,
                    "--no-tutorial --language EN --frames 1");
    }
    const std::string signIn = "Term1,Term2,Accept,Touch to start,Play as a guest,OK,selectBtn",
                      back = "Touch to start,Start,...";
};

// The terms are already accepted, and there is nothing to download.
TEST_F(PersistentGameTest, HeroIsStillInTownInTheNextRun) {
    ASSERT_EQ(Tap(signIn + ",Next,inputTxt=Rowan,Next,Start,..."), 0) << output;
    EXPECT_EQ(Tap(back, "; kill -KILL $PPID"), 128 + SIGKILL) << output;
    EXPECT_EQ(Tap(back), 0) << output;
    EXPECT_EQ(output, "");
}

// The phone has saved its login, but the server was killed before it could save the account.
TEST_F(PersistentGameTest, GuestWithAnUnsavedAccountCanSignInAgain) {
    ASSERT_EQ(Tap(signIn), 0) << output;
    fs::copy_file(folder + "/before", world, fs::copy_options::overwrite_existing);
    EXPECT_EQ(Tap("Touch to start,selectBtn"), 0) << output;
    EXPECT_EQ(output, "");
}

// Runs the player's own command, but builds nothing.
TEST_F(WorldFolderTest, OnlyNormalPlayIsSaved) {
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
        EXPECT_THAT(command(trial), Not(HasSubstr("/data/orvane"))) << trial;
    EXPECT_EQ(Run("unset XDG_DATA_HOME; HOME=/home bash \"$OWN/play\""), 0);
    EXPECT_THAT(output, HasSubstr("--world /home/.local/share/orvane"));
    EXPECT_EQ(Run("unset HOME; XDG_DATA_HOME=data bash \"$OWN/play\""), 0) << output;
    EXPECT_THAT(output, testing::ContainsRegex("--world /.*/.local/share/orvane"));
}

} // namespace
