#include "ground/net/AuthServerList.h"

#include "app/title/intro/IntroUI.h"
#include "engine/Json.h"
#include "engine/Numbers.h"
#include "engine/device/Preferences.h"
#include "sample/files/Files.h"
#include "tests/support/OnlineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre, testing::HasSubstr, testing::StartsWith;
using List = AuthServerList;

namespace {

struct Title : IntroUI {
    void OnLoadIntroInfos(const std::vector<IntroInfo>& infos) override { intro = infos; }
    void OnLoadUpdateInfo(const std::function<bool(eStoreType, int)>& test) override { canUpdate = test; }
    std::vector<IntroInfo> intro;
    std::function<bool(eStoreType, int)> canUpdate;
};

class AuthServerListTest : public FirstStartTest {
protected:
    AuthServerListTest() {
        Settings().Configure(Json::Map{{"PORT", 70}, {"WebPORT", files.Port()}, {"ResDownPORT", files.Port()}});
    }
    static OrvaneServerInfo& Settings() { return Net().orvaneServerInfo; }
    std::string Entry(const std::string& line) {
        const std::string port = std::to_string(files.Port());
        return line + ":127.0.0.1:70:127.0.0.1:" + port + ":" + port;
    }
    /// Refuses requests without a query, as they could be answered from a cache.
    void Serve(const std::string& path, Files::Page page) {
        files.SetPage(path, [page](const std::string& query) { return query.empty() ? Files::Page{"", 400} : page; });
    }
    void AskForList(Files::Page page) {
        Serve("/resources/server_list.txt", std::move(page));
        List::Init(group);
        EXPECT_FALSE(List::isDone->Value());
    }
    std::vector<int> LoadList(std::string text) {
        AskForList({std::move(text)});
        EXPECT_TRUE(Until([] { return List::isDone->Value(); }));
        std::vector<int> ids;
        for (const List& each : *List::serverList) ids.push_back(each.seqID);
        return ids;
    }
    Ref<Title> LoadStatus(Files::Page page) {
        Serve("/servers.jsp", std::move(page));
        const auto title = SceneObject::Create("Title")->Add<Title>();
        title->LoadServerStatus();
        EXPECT_FALSE(List::isServerStateDownloadDone->Value());
        EXPECT_TRUE(Until([] { return List::isServerStateDownloadDone->Value(); }));
        return title;
    }
    /// Returns the error message of a failed list and taps its button.
    std::string Refusal() {
        if (!Until([this] { return !Popups().empty(); })) return "none";
        const std::string message = Popup().msg->Text();
        EXPECT_THAT(message, StartsWith(Text(261543) + "\n["));
        EXPECT_FALSE(List::isDone->Value());
        Popup().OnClickEvent();
        EXPECT_TRUE(GameSceneManager::Instance()->SceneChanging);
        UntilScene(GameScene::Login);
        return message;
    }

    Files files{{0, identity.certificate, identity.key}};
    Subscriptions group;
};

TEST_F(AuthServerListTest, IncompleteEntriesAreReadAsFarAsPossible) {
    Settings().WebPORT = 99;
    const struct {
        std::string text, read;
        bool isError;
    } cases[] = {
        {"3:North:1:-5:a:10:b:20:30", "3:North:1:-5:a:10:b:20:30", false},
        {":: 3 : N ::1:5:a:10:b:20::30\t", "3: N :1:5:a:10:b:20:30", false},
        {"3:North:1:5:a:10:b:20", "3:North:1:5:a:10:b:20:99", false},
        {"3:North:1:5:a:10:b:20:30:40", "3:North:1:5:a:10:b:20:0", true},
        {"3:North:1:5:a:ten:b:20:30", "3:North:1:5:a:0::0:0", true},
        {"3:North:1:5:a:10:b", "3:North:1:5:a:10:b:0:0", true},
        {"4294967299:North:1:5:a:10:b:20:30", "0::0:0::0::0:0", true},
        {"", "0::0:0::0::0:0", true},
    };
    for (const auto& each : cases) {
        const List e(each.text);
        EXPECT_EQ(List::Encode(e.seqID, e.seqName, e.displayType, e.sortingPriority, e.ip, e.port, e.resDownIP,
                               e.resDownPort, e.webPort), each.read);
        EXPECT_EQ(e.isError, each.isError) << each.text;
        List::SetdefaultUserConfiguration(each.text);
        EXPECT_EQ(List::defaultUserSeq(), each.isError ? 0 : 3);
    }
}

TEST_F(AuthServerListTest, ListKeepsValidLinesInOrderAndSavesADefault) {
    EXPECT_THAT(LoadList("\xEF\xBB\xBF" "7:Old:0:-2147483648\r\n\r\nx:Bad:0:9\n4:Short:0\r"
                         "5:Long:0:9:other.example:1:o:2:3\n9:B:0:1\n2:새 서버:2:2147483647\n8:A:0:1"),
                ElementsAre(2, 8, 9, 7));
    EXPECT_EQ(Preferences::GetInt("SERVER_COUNT"), 4);
    EXPECT_EQ(Preferences::GetText("KEY_DEFAULT_SERVER_CFG"), Entry("2:새 서버:2:2147483647"));

    EXPECT_THAT(LoadList(""), ElementsAre());
    EXPECT_EQ(Preferences::GetInt("SERVER_COUNT", -1), 0);
    EXPECT_EQ(List::GetDefaultServer().seqID, 2); // from the saved list
}

TEST_F(AuthServerListTest, DefaultIsRandomAmongTheHighestPriority) {
    LoadList("1:Low:0:4\n2:A:0:5\n3:B:0:5");
    Random::SetSeed(1);
    int chosen[4] = {};
    for (int i = 0; i < 400; i++) chosen[List::GetDefaultServer().seqID]++;
    EXPECT_EQ(chosen[1], 0);
    EXPECT_NEAR(chosen[2], 200, 40);
}

TEST_F(AuthServerListTest, NextListWorksAfterAnEmptyOne) {
    ExpectError("No server is named");
    LoadList("");
    EXPECT_FALSE(Settings().SetBaseInfo(List(List::defaultGameConfiguration())));
    EXPECT_THAT(LoadList("1:A:0:0"), ElementsAre(1));
}

TEST_F(AuthServerListTest, FailedOrSlowListRestartsTheApp) {
    AskForList({"", 503});
    EXPECT_THAT(Refusal(), HasSubstr("503"));

    AskForList({"1:A:0:0\n", 200, true});
    Frame(9.9);
    EXPECT_TRUE(Popups().empty());
    Frame(0.2);
    EXPECT_NE(Refusal(), "none");

    AskForList({"1:A:0:0\n", 200, true});
    group.Dispose();
    Frame(11);
    EXPECT_TRUE(Popups().empty());
}

TEST_F(AuthServerListTest, WrongClockIsReported) {
    const ThrowAwayCertificate ofTomorrow(24 * 3600);
    const Files tomorrow({0, ofTomorrow.certificate, ofTomorrow.key});
    Settings().Configure(Json::Map{{"trustedAuthority", ofTomorrow.certificate}, {"ResDownPORT", tomorrow.Port()}});
    List::Init(group);
    EXPECT_THAT(Refusal(), HasSubstr("date and time"));
}

TEST_F(AuthServerListTest, UntrustedServerIsIgnored) {
    ExpectError("OnDownloadServerStatusError");
    const ThrowAwayCertificate another;
    Settings().Configure(Json::Map{{"trustedAuthority", another.certificate}});
    AskForList({"1:A:0:0"});
    EXPECT_THAT(Refusal(), HasSubstr("certificate"));
    LoadStatus({R"({"servers": [{"group_id": 1}]})"});
    EXPECT_TRUE(List::ServerStatus->servers.empty());
}

TEST_F(AuthServerListTest, SavedServersOfAnotherAuthServerAreDiscarded) {
    LoadList("1:A:0:0");
    List::SetdefaultUserConfiguration(Entry("2:B:0:0"));
    List::CheckSavedConfigure();
    EXPECT_EQ(List::defaultUserSeq(), 2);
    EXPECT_TRUE(List::isDone->Value());

    List::SetdefaultUserConfiguration("2:B:0:0:other.example:1:127.0.0.1:2:3");
    List::CheckSavedConfigure();
    EXPECT_EQ(Preferences::GetText("KEY_DEFAULT_USER_CFG", "absent"), "");
    EXPECT_EQ(List::defaultGameConfiguration(), Entry("1:A:0:0"));
    EXPECT_FALSE(List::isDone->Value());
    EXPECT_EQ(*List::cfgList, "");
}

TEST_F(AuthServerListTest, MissingServerIsReplacedByTheDefault) {
    List::SetdefaultUserConfiguration(Entry("2:B:0:0"));
    LoadList("");
    EXPECT_EQ(List::defaultUserSeq(), 2);
    LoadList("1:A:0:0");
    EXPECT_EQ(List::defaultUserConfiguration(), "");
}

TEST_F(AuthServerListTest, StatusContainsGroupsUpdatesAndNotices) {
    using enum eStoreType;
    const auto title = LoadStatus({R"({"new": 1,
        "servers": [{"group_id": 1, "complex": 3, "create_flg": 2}, {"group_id": 2, "complex": 2, "create_flg": 1},
                    {"group_id": 1, "complex": 9, "create_flg": 1}],
        "update_notice": [{"as": 5, "gp": 7}, {"gp": 8, "ts": 1}, {}, {"ts": 2, "gd": 1}, {"gd": 3}, {"gp": 9}],
        "intro": [{"st": "2020-01-01", "et": "2020-02-01", "s": 4, "u": 1, "url": "https://a.example/4.png"}]})"});
    const ServerStatusJson& status = *List::ServerStatus;
    EXPECT_TRUE(status.CanCreateCharacter());
    EXPECT_EQ(status.GetServerStatus(), 1);
    for (const auto& [id, canCreate, state] : {std::tuple{1, false, 3}, {2, true, 2}, {3, true, 1}}) {
        *List::CurrentServer = List(Entry(std::to_string(id) + ":A:0:0"));
        EXPECT_EQ(status.CanCreateCharacter(), canCreate) << id;
        EXPECT_EQ(status.GetServerStatus(), state) << id;
    }
    const decltype(status.GetUpdateInfo()) outdated{{APPLE, {5}}, {GOOGLE, {8, 9}}, {T_STORE, {2}}, {POLL_WORTH, {3}}};
    EXPECT_EQ(status.GetUpdateInfo(), outdated);
    EXPECT_TRUE(title->canUpdate(GOOGLE, 9));
    EXPECT_FALSE(title->canUpdate(GOOGLE, 7));
    EXPECT_THAT(title->intro,
                ElementsAre(testing::FieldsAre("2020-01-01", "2020-02-01", 4, 1, "https://a.example/4.png")));
}

TEST_F(AuthServerListTest, FailedStatusRequestDoesntBlockPlayers) {
    ExpectError("OnDownloadServerStatusError");
    for (const Files::Page& bad : {Files::Page{"", 500}, Files::Page{"<html>"}}) {
        LoadStatus({R"({"servers": [{"group_id": 1}]})"});
        EXPECT_FALSE(List::ServerStatus->CanCreateCharacter(1));
        EXPECT_FALSE(LoadStatus(bad)->canUpdate);
        EXPECT_TRUE(List::ServerStatus->CanCreateCharacter(1));
        EXPECT_TRUE(Popups().empty());
    }
}

TEST_F(AuthServerListTest, EveryAddressFollowsTheChosenEntry) {
    OrvaneServerInfo& s = Settings();
    s.assetVersion = "12";
    s.SetQuality("High");
    s.SetBaseInfo(List("3:North:0:0:auth.example:10:files.example:0:30"));
    EXPECT_EQ(s.desc + s.serverCode, "North3");
    EXPECT_EQ(s.serverStatusURL, "https://auth.example:30/servers.jsp");
    const std::pair<std::string, std::string> addresses[] = {
        {s.dataDownURL, "resources/"},
        {s.imageURL, "resources/eventimg/"},
        {s.tos01_URL, "resources/tos_01.txt"},
        {s.tos02_URL, "resources/tos_02.txt"},
        {s.withdrawal_URL, "resources/withdrawal.txt"},
        {s.webImgFormat, "resources/{0}.png"},
        {s.webImgFormat2, "resources/webimages/{0}_{1}.png"},
        {s.packageImgFormat, "resources/image/PackageAD/{0}"},
        {s.assetPatchListURL, "assetbundles/12/android/android_patch_list.txt"},
    };
    for (const auto& [address, path] : addresses) EXPECT_EQ(address, "https://files.example/" + path);
    s.SetQuality("Low");
    s.RefreshInfo();
    EXPECT_EQ(s.assetDownURL, "https://files.example/assetbundles/12/android_low/");
    const auto socket = s.GetSocketInfo();
    EXPECT_EQ(socket->ip + std::to_string(socket->port), "auth.example10");
}

} // namespace
