#include "app/patch/datacheck/DataCheckSteps.h"
#include "app/patch/datacheck/GameScene_DataCheck.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "sample/server/Edition.h"
#include "tests/support/DownloadingTest.h"
#include "tests/support/ground/FullDisk.h"

namespace {

using testing::EndsWith;
using DataType = OrvaneDataDBType;
using Names = std::vector<std::string>;

class DataCheckTest : public DownloadingTest {
protected:
    /// Signs in, from any scene. Returns the data check's first message, or "lobby".
    std::string Start() {
        if (Net().NetState() != NetworkStateType::None) Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
        EXPECT_TRUE(UntilScene(GameScene::Login));
        SignIn();
        return Next();
    }
    std::string Confirm() {
        Tap("OK");
        return Next();
    }
    void Install() {
        ASSERT_THAT(Start(), EndsWith("MB will be downloaded."));
        ASSERT_EQ(Confirm(), "lobby");
    }
    static Names Outdated() {
        Names names;
        for (const auto& each : *DBVersionInfo::dbList)
            if (each->needUpdate) names.push_back(each->type->tableName());
        return names;
    }
    static void Age(const DataType* type) { Preferences::SetInt(type->GetDataTypeKey(), 0); }
    void Answer(const std::string& path, Files::Page page) {
        files.SetPage(path, [page](const std::string&) { return page; });
    }

    const std::string question = "MB will be downloaded.";
};

TEST_F(DataCheckTest, FirstStartInstallsEverythingLaterOnesOnlyChanges) {
    ASSERT_THAT(Start(), EndsWith(question));
    Names messages;
    As<GameScene_DataCheck>(GameSceneManager::Instance()->GameScene_Base)
        ->loadingTxt.Subscribe(nullptr, [&](const std::string& text) { messages.push_back(text); });
    ASSERT_EQ(Confirm(), "lobby");
    EXPECT_EQ(messages.front(), Text(261546) + " (3/3)");
    EXPECT_THAT(messages, testing::Contains(testing::MatchesRegex("Downloading [0-9.]+ / [0-9.]+ MB")));
    EXPECT_EQ(messages.back(), Text(261552) + " (50/50)");
    EXPECT_EQ(OrvaneMainDBType::mdbVer(), 1);
    EXPECT_EQ(OrvaneMainDBType::GameDB->mdbHash().size(), 30u);
    EXPECT_EQ(Text(260979), "Choose your character"); // from the downloaded tables

    EXPECT_EQ(Start(), "lobby");
    EXPECT_EQ(Outdated(), Names{});

    DataType::ClearVersion(*DataType::LANGUAGE);
    EXPECT_THAT(Start(), EndsWith(question));
    EXPECT_TRUE(Net().changeLanguageOnly);
    EXPECT_EQ(Confirm(), "lobby");
    EXPECT_EQ(Outdated(), Names{"LanguageData"});

    ExpectError("DB_ERROR"); // this database can't be read, so it is downloaded again
    WriteFile(OrvaneMainDBType::TileDB->filePath(), "scratched");
    EXPECT_THAT(Start(), EndsWith(question));
    EXPECT_EQ(Outdated(), Names{"MAP_TILE"});
    EXPECT_EQ(Confirm(), "lobby");
}

TEST_F(DataCheckTest, WithoutTheFileListItReturnsToTheTitle) {
    AllowError("Data check");
    const std::string list = "/assetbundles/1/android/android_patch_list.txt";
    for (const auto& [page, text] : {std::pair{Files::Page{"no list"}, 263454}, {{"", 503}, 261554}}) {
        Answer(list, page);
        EXPECT_EQ(Start(), Text(text));
        Tap("OK");
        EXPECT_TRUE(UntilScene(GameScene::Login));
    }
}

TEST_F(DataCheckTest, RefusedVersionRequestCountsAsFailedDownload) {
    ExpectError("the server names no versions");
    server.Do([](World& world) {
        world.answers[Protocol::RESOURCE_VERSION] = [](auto&&...) { throw Refused{ResultCode::NOT_EXISTS}; };
    });
    if (Start() != Text(261554)) Tap("OK"); // the message for the error code may be shown first
    EXPECT_FALSE(std::filesystem::exists(OrvaneMainDBType::GameDB->filePath()));
    EXPECT_TRUE(Sees(261554) || UntilScene(GameScene::Login));
}

TEST_F(DataCheckTest, WarnsOnAMobileNetworkAndQuitsIfDeclined) {
    Net().curNetReachability = Device::Reachability::MobileData;
    Device::SetNetworkReachability(Net().curNetReachability);
    EXPECT_THAT(Start(), EndsWith(question + "\n" + Text(263985)));
    Tap("Cancel");
    EXPECT_FALSE(Engine::QuitAsked());
    WaitFor("Do you want to quit?");
    Tap("Cancel");
    EXPECT_THAT(Next(), testing::HasSubstr(question));
    Tap("Cancel");
    Tap("OK");
    EXPECT_TRUE(Engine::QuitAsked());
}

TEST_F(DataCheckTest, MissingFileIsRetriedAndEarlierFilesAreKept) {
    AllowError("Data check: 503");
    Answer("/resources/ZOrvaneClientDB_1", {"", 503}); // the last file to be downloaded
    Start();
    EXPECT_THAT(Confirm(), EndsWith(question)); // after the first failure, the client downloads one file at a time
    EXPECT_EQ(Confirm(), Text(261549));
    EXPECT_EQ(Confirm(), Text(261549));
    Tap("Cancel");
    EXPECT_THAT(Start(), EndsWith(question));
    EXPECT_EQ(Outdated(), Names{"OrvaneClientDB"});

    Confirm();
    EXPECT_EQ(Confirm(), Text(261549));
    const std::string content = SampleData::Content(*DataType::CLIENT, "EN");
    const auto [plain, zipped] = SampleData::Download("OrvaneClientDB_1", content, Net().AES_IV());
    Answer("/resources/ZOrvaneClientDB_1", {TextFrom(zipped)});
    EXPECT_EQ(Confirm(), "lobby");
}

TEST_F(DataCheckTest, FullDiskLosesNoDataAndTheThirdFailureEndsTheCheck) {
    Install();
    ExpectError("disk I/O error");
    AllowError("File too large");
    Age(DataType::ITEM);
    Age(DataType::MAP_TILE);
    for (const bool staysFull : {true, false}) {
        EXPECT_THAT(Start(), EndsWith(question));
        EXPECT_EQ(Outdated(), (Names{"ItemData", "MAP_TILE"}));
        std::optional<FullDisk> full(std::in_place, 100);
        for (int failures = 1; failures <= (staysFull ? 3 : 1); failures++) {
            EXPECT_EQ(Confirm(), Text(261551));
            EXPECT_EQ(Popups().size(), 1u);
            if (failures < 3) EXPECT_THAT(Confirm(), EndsWith(question));
        }
        full.reset();
        Tap("OK");
        if (staysFull) EXPECT_TRUE(UntilScene(GameScene::Login));
    }
    EXPECT_EQ(Next(), "lobby");
    EXPECT_EQ(Start(), "lobby");
}

TEST_F(DataCheckTest, ConnectionCanBeLostAtEveryStep) {
    const auto shows = [](const std::string& start) {
        const auto scene = As<GameScene_DataCheck>(GameSceneManager::Instance()->GameScene_Base);
        return scene && scene->loadingTxt.Value().starts_with(start);
    };
    const std::function<bool()> moments[] = {
        [] { return !PopupMessages().empty(); },
        [] { return DBVersionInfo::Find(DataType::ITEM)->parsingProgress > 0; },
        [] { return BundlePatchManager::Instance()->GetBytesDownloaded() > 0; },
        [&] { return shows(Text(261552)); },
    };
    const auto loseConnection = [&] {
        server.Do([](World& world) { world.users.back().ShowOut("kick"); });
        ASSERT_TRUE(UntilState(NetworkStateType::None));
        ASSERT_FALSE(Popups().empty());
        Tap("OK");
        ASSERT_TRUE(UntilScene(GameScene::Login));
    };
    for (const auto& moment : moments) {
        SignIn();
        ASSERT_THAT(Next(), EndsWith(question));
        if (&moment != moments) Popup().OnClickEvent();
        ASSERT_TRUE(Until(moment));
        ASSERT_NO_FATAL_FAILURE(loseConnection());
    }
    SignIn();
    bool hashing = false;
    As<GameScene_DataCheck>(GameSceneManager::Instance()->GameScene_Base)
        ->loadingTxt.Subscribe(nullptr, [&](const std::string& text) { hashing |= text.starts_with(Text(261546)); });
    ASSERT_TRUE(Until([&] { return hashing; }));
    ASSERT_NO_FATAL_FAILURE(loseConnection());
    EXPECT_EQ(Start(), "lobby");
}

TEST_F(DataCheckTest, UnreadableFileIsDeletedAndTheRetrySucceeds) {
    Install();
    AllowError("Data check");
    AllowError("DB_ERROR");
    const std::string file = OrvaneMainDBType::ClientDB->filePath();
    std::filesystem::remove(file);
    std::filesystem::create_directory(file);
    EXPECT_EQ(Start(), Text(261547));
    EXPECT_THAT(Confirm(), EndsWith(question));
    EXPECT_EQ(Outdated(), Names{"OrvaneClientDB"});
    EXPECT_EQ(Confirm(), "lobby");
}

TEST_F(DataCheckTest, UnreadableTablesAreRetriedTwice) {
    Install();
    ExpectError("no such table");
    // The hash is right, but the file has no tables.
    WriteFile(OrvaneMainDBType::ClientDB->filePath(), "");
    OrvaneMainDBType::ClientDB->SetmdbHash(*DBHashCheckState::HashText(*OrvaneMainDBType::ClientDB));
    EXPECT_EQ(Start(), Text(261553));
    EXPECT_EQ(Confirm(), Text(261553));
    EXPECT_EQ(Confirm(), Text(261553));
    Tap("OK");
    EXPECT_TRUE(UntilScene(GameScene::Login));
    EXPECT_THAT(Start(), EndsWith(question)); // all files are downloaded again, whatever was wrong
    EXPECT_EQ(Confirm(), "lobby");
}

TEST_F(DataCheckTest, AfterAServerRestartOnlyChangedTablesAreDownloaded) {
    Install();
    OfferDownloads(files, server);
    EXPECT_EQ(Start(), "lobby");
    // an edition with some table rows of its own
    server.Do([](World& world) { world.Of<Edition>() = Edition::Of(12); });
    OfferDownloads(files, server);
    EXPECT_THAT(Start(), EndsWith(question));
    EXPECT_EQ(Outdated(), (Names{"LanguageData", "CashShopData"}));
    EXPECT_EQ(Confirm(), "lobby");
}

TEST_F(DataCheckTest, DataWithAnotherKeyOrLanguageIsDownloadedAgain) {
    Install();
    ExpectError("DB_ERROR");
    server.Do([](World& world) { world.Of<DataKeys>() = {}; });
    OfferDownloads(files, server);
    EXPECT_THAT(Start(), EndsWith(question));
    EXPECT_EQ(Confirm(), "lobby");

    UserGameSettings::SetLanguageSetting(1); // as if no language was ever chosen and the phone is in Korean
    EXPECT_THAT(Start(), EndsWith(question));
    EXPECT_EQ(Outdated(), (Names{"LanguageData", "ScenarioData"}));
    EXPECT_EQ(Confirm(), "lobby");
    EXPECT_EQ(Start(), "lobby");
}

} // namespace
