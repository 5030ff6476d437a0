#include "tests/client/ClientTest.h"

#include "engine/Text.h"

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

/// The number of pixels with the colour of a window's background.
size_t PaperIn(const Picture& shot) {
    return static_cast<size_t>(std::ranges::count(shot.pixels, Color32{0xf6, 0xee, 0xd8, 255}));
}

TEST_F(ClientTest, ReachesTheTermsInItsLanguageWithoutOutput) {
    // Two clients at the same time, on a server that takes long to create its world.
    WriteFile(folder + "/both", R"(
        client "$@" --language EN --frames 30 --shot "$OWN/EN.png" &
        client "$@" --language DE --frames 30 --shot "$OWN/DE.png" --saves "$OWN/saves"
        german=$?
        wait $! && exit $german)");
    ASSERT_EQ(Run("sample-server sh \"$OWN/both\""), 0) << output;
    EXPECT_LE(std::ranges::count(output, '\n'), 3) << output;

    const Picture english = Shot("EN"), german = Shot("DE");
    ASSERT_EQ(english.width, 1280);
    ASSERT_EQ(english.height, 720);
    const Color32 sky = english.At(1270, 710);
    EXPECT_GT(sky.b, sky.r + 60);
    EXPECT_GT(PaperIn(english), 30'000u);
    EXPECT_GT(PaperIn(german), 30'000u);
    EXPECT_TRUE(english.pixels != german.pixels);
    EXPECT_TRUE(fs::is_empty(temporary));
}

TEST_F(ClientTest, CanBeTappedFromFirstStartToTownWithoutOutput) {
    const std::string taps =
        "I agree to the terms of service,Term2,Accept,Touch to start,Play as a guest,OK,"
        "selectBtn,Next,inputTxt=Rowan,Next,Start,...";
    ASSERT_EQ(Run("sample-server client --language EN --no-tutorial --frames 2 --shot \"$OWN/town.png\" --taps '" +
                  taps + "'"),
              0)
        << output;
    EXPECT_EQ(output, "");
    const Picture town = Shot("town");
    const Color32 sky = town.At(420, 500), ground = town.At(795, 75), health = town.At(170, 680);
    EXPECT_GT(sky.b, sky.r + 30);
    EXPECT_GT(health.r, health.g + 80);
    EXPECT_GT(ground.r, ground.b + 30);
}

TEST_F(ClientTest, SavedFilesWorkWithARestartedServer) {
    // Each server has other ports and another certificate, and knows no accounts.
    WriteFile(folder + "/again", "client \"$@\" --saves \"$OWN/saves\"");
    const std::string start = "sample-server sh \"$OWN/again\" --language EN --no-tutorial --frames 1 --taps '";
    const std::string signIn = "Touch to start,Play as a guest,OK,selectBtn'";
    ASSERT_EQ(Run(start + "I agree to the terms of service,Term2,Accept," + signIn), 0) << output;
    fs::remove(folder + "/saves/secrets"); // forget the login
    EXPECT_EQ(Run(start + signIn), 0) << output;
}

TEST_F(ClientTest, VeteranReachesTheTownAfterTheGameDataHasChanged) {
    const std::string start = "sample-server client --frames 1 --veteran --world \"$OWN/world\"";
    ASSERT_EQ(Run(start), 0) << output;
    const auto data = fs::path(folder) / "world/edition-11/phone1/cache/Data/MAP_TILE";
    ASSERT_TRUE(fs::remove(data));
    EXPECT_EQ(Run(start), 0) << output;
    EXPECT_TRUE(fs::exists(data));
}

/// All editions that the client's usage text lists.
struct EditionStartTest : ClientTest, testing::WithParamInterface<int> {
    const std::string start = "sample-server client --frames 1 --edition " + std::to_string(GetParam());
};

TEST_P(EditionStartTest, LeadsTheVeteranIntoTheTown) {
    EXPECT_EQ(Run(start + " --veteran"), 0) << output;
    EXPECT_EQ(output, "");
}
INSTANTIATE_TEST_SUITE_P(All, EditionStartTest, testing::Values(1, 2, 3, 4, 7, 8, 9, 11, 12));

/// Editions with another way to sign in. The tests of the title and the lobby cover the others.
struct OtherSignInTest : EditionStartTest {};

TEST_P(OtherSignInTest, LetsANewHeroIntoTheTown) {
    const std::string signIn = GetParam() == 3 ? "Term1,acceptBtn,startBtn,rowan," : "Term1,Term2,acceptBtn,startBtn,";
    EXPECT_EQ(Run(start + " --no-tutorial --taps " + signIn +
                  "YesButton,selectBtn,nextBtn,inputTxt=Rowan,nextBtn,GameStartBtn,..."),
              0)
        << output;
    EXPECT_EQ(output, "");
}
INSTANTIATE_TEST_SUITE_P(All, OtherSignInTest, testing::Values(3, 12));

// The server must also know the store's own product names.
TEST_F(ClientTest, PurchaseFromAnotherStoreIsDelivered) {
    const std::string taps = "Diamonds,buyButton,20세 이상,확인,buyButton,결제,우편함으로";
    EXPECT_EQ(Run("sample-server client --frames 1 --edition 2 --veteran --taps '" + taps + "'"), 0) << output;
    EXPECT_EQ(output, "");
}

TEST_F(ClientTest, RefusesEditionsThatWereNeverBuilt) {
    for (const int edition : {0, 5, 6, 10, 13}) {
        EXPECT_EQ(Run("client --edition " + std::to_string(edition)), 2);
        EXPECT_THAT(output, HasSubstr("5, 6 and 10 were never built"));
    }
}

TEST_F(ClientTest, ReportsAMissingServer) {
    WriteFile(folder + "/server.json", R"({"ResDownPORT": 1})");
    ASSERT_EQ(Run(R"(client --server "$OWN/server.json" --saves "$OWN/saves" --frames 2 --shot "$OWN/alone.png")"), 0)
        << output;
    EXPECT_GT(PaperIn(Shot("alone")), 30'000u); // the error message is visible
}

TEST_F(ClientTest, WorkbenchStartsAToolAndListsAllTools) {
    ASSERT_EQ(
        Run("workbench --tool icons --saves \"$OWN/saves\" --taps IconFinding --frames 2 --shot \"$OWN/icons.png\""), 0)
        << output;
    EXPECT_EQ(output, "");
    const Color32 coin = Shot("icons").At(840, 590);
    EXPECT_GT(coin.r, coin.b + 60);
    EXPECT_EQ(Run("workbench --tool nothing"), 2);
    EXPECT_THAT(output, HasSubstr("\n  icons "));
}

/// Help goes to standard output, so that it can be paged, and isn't a failure.
TEST_F(ClientTest, HelpSucceedsAndWrongOptionsFail) {
    for (const std::string help : {"client --help", "sample-server --help", "workbench --help", "workbench --tool"}) {
        EXPECT_EQ(Run(help + " 2>/dev/null"), 0) << help;
        EXPECT_THAT(output, HasSubstr("Usage: ")) << help;
    }
    ASSERT_EQ(Run("client --help"), 0);
    const std::string help = output;
    EXPECT_EQ(Run("./play --help"), 0); // works without a build
    EXPECT_THAT(output, StartsWith(help));
    for (const std::string wrong : {"client --nonsense", "sample-server --nonsense", "workbench --tool nonsense"}) {
        EXPECT_EQ(Run(wrong + " 2>/dev/null"), 2) << wrong;
        EXPECT_EQ(output, "") << wrong;
    }
}

// Players can't reach any tool: the client refuses the option, and its code doesn't contain the tools' components.
TEST_F(ClientTest, ClientContainsNoTools) {
    EXPECT_EQ(Run("client --tool icons"), 2);
    EXPECT_THAT(output, Not(HasSubstr("--tool")));

    const fs::path programs = fs::read_symlink("/proc/self/exe").parent_path();
    std::string client, tools = ReadFile(programs / "libdevtools.so");
    for (const auto& file : fs::directory_iterator(programs)) {
        const std::string name = file.path().filename();
        if (name == "client" || (name.ends_with(".so") && name != "libdevtools.so")) client += ReadFile(file.path());
    }
    int components = 0;
    for (const auto& file : fs::recursive_directory_iterator("src/devtools")) {
        if (file.path().extension() != ".cpp") continue;
        const std::string source = ReadFile(file.path());
        for (size_t at = 0; (at = source.find("\nCOMPONENT(", at)) != source.npos; components++) {
            const size_t name = at += 11, end = source.find(')', name);
            const std::string registered = source.substr(name, end - name) + "Registered";
            EXPECT_NE(tools.find(registered), tools.npos) << registered;
            EXPECT_EQ(client.find(registered), client.npos) << registered;
        }
    }
    EXPECT_GT(components, 5);

    for (const char* shipped : {"assets", "bundles"})
        for (const auto& file : fs::recursive_directory_iterator(programs / shipped))
            for (const auto& own : fs::directory_iterator(programs / "devtools/assets"))
                EXPECT_NE(file.path().filename(), own.path().filename());
}

TEST_F(ClientTest, ServerExitsWithItsClientAndLeavesNoFiles) {
    const std::pair<std::string, int> clients[] = {
        {"sh -c 'test -s \"$1\" && ! grep -rq \"PRIVATE KEY\" \"$TMPDIR\" && exit 7'", 7},
        {"sh -c 'kill -KILL $$'", 128 + SIGKILL},
        {"sh -c 'kill -TERM $PPID; exec sleep 200'", 128 + SIGTERM}, // a signal to the server also ends the client
        {"./no-such-client", 127},
    };
    for (const auto& [client, code] : clients) {
        // The folder has no data, so no world is created.
        EXPECT_EQ(Run("cd \"$OWN\" && sample-server " + client), code) << client << output;
        EXPECT_TRUE(fs::is_empty(temporary)) << client;
    }
}

TEST_F(ClientTest, TwoClientsShareTheServerButNotTheirFiles) {
    ASSERT_EQ(Run(R"(cd "$OWN" && sample-server sh -c 'echo "$0 $1" >>servers; echo "$3" >>saves' --two)"), 0)
        << output;
    const auto servers = Text::Split(ReadFile(folder + "/servers"), "\n");
    const auto saves = Text::Split(ReadFile(folder + "/saves"), "\n");
    ASSERT_EQ(servers.size(), 3u);
    EXPECT_EQ(servers[0], servers[1]);
    EXPECT_NE(saves.at(0), saves.at(1));
}

TEST_F(ClientTest, MistakesInSampleTablesAreReportedBeforeTheClientStarts) {
    fs::create_directories(folder + "/sample/data/EMAIN");
    WriteFile(folder + "/sample/data/EMAIN/BasisData.txt", "id | value\n---\n1 | many\n");
    // otherwise the server uses the built tables
    EXPECT_EQ(Run("cd \"$OWN\" && unset SAMPLE_DATA && sample-server true"), 1);
    EXPECT_THAT(output, HasSubstr("BasisData, line 3"));
}

} // namespace
