/*
 * Checks which login requests the client builds for each way of signing in, what it saves of them,
 * and to which servers it lets itself be sent. Start replaces the current sign-in info, and
 * Written turns a request into one line of text, so that a test can compare all of it at once.
 * Encrypted values can be read only with the key of a game connection, so a sign-in comes before
 * the requests are built. The later tests follow whole sign-ins through refusals and redirects,
 * and then the request for the server key.
 */
#include "ground/net/OrvaneUserSDKInfo.h"

#include "engine/Log.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "engine/device/ProtectedStorage.h"
#include "ground/net/AuthServerList.h"
#include "tests/support/OnlineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre, testing::HasSubstr, testing::MatchesRegex, testing::Not;

namespace {

class OrvaneUserSDKInfoTest : public FirstStartTest {
protected:
    using enum ePlatformType;
    // The fixed device id and version make the requests predictable. The id is sent in two forms:
    // in lower case without dashes and cut to ten characters (abcdef0123), and as its first twenty
    // characters unchanged (AB-CDEF01-23456789-0).
    OrvaneUserSDKInfoTest() {
        std::filesystem::create_directories(folder);
        WriteFile(folder + "/device", "AB-CDEF01-23456789-0000-1111");
        Net().orvaneServerInfo.APP_VERSION = 17;
        AuthServerList::SetdefaultUserConfiguration("4:North:0:0:127.0.0.1:1:127.0.0.1:2:3");
    }
    // A receiver refers to local variables of its test, so it must not stay registered if the test
    // ends early.
    ~OrvaneUserSDKInfoTest() override { PlatformLog::SetReceiver({}); }

    static void Start(auto... arguments) {
        SDKManager::Instance()->SetUserSdkInfo(std::make_shared<OrvaneUserSDKInfo>(arguments...));
    }
    // Needs an existing game connection, since the result of Find is dereferenced.
    static SocketInfo& Socket() { return *Net().socketInfoDatas.Find(eSocketType::GAME); }
    static std::string Saved() {
        return ProtectedStorage::GetText("LatestLoginID") + "/" + ProtectedStorage::GetText("LatestLoginPWD");
    }
    /// The request as one line, with encrypted values in brackets.
    static std::string Written(const LoginRequest& request) {
        std::string text = request.User + "/" + request.Password + "@" + request.Zone;
        const GSObject& data = *request.Data;
        for (const auto& [key, value] : data) {
            text += " " + key + "=";
            // The suffixes keep the types apart: a byte 98 gives 98b, a long 5 gives 5l, and an
            // int has none. A value sent with the wrong type therefore fails the comparison.
            switch (value.Type()) {
            case GSDataType::BYTE: text += std::to_string(data.GetByte(key)) + "b"; break;
            case GSDataType::INT: text += std::to_string(data.GetInt(key)); break;
            case GSDataType::LONG: text += std::to_string(data.GetLong(key)) + "l"; break;
            case GSDataType::BYTE_ARRAY: text += "[" + Socket().GetDecrypt(data.GetByteArray(key)) + "]"; break;
            default: text += "'" + data.GetString(key) + "'";
            }
        }
        return text;
    }
    static std::string AuthLogin() { return Written(User().GetAuthLoginRequest(Socket())); }
};

TEST_F(OrvaneUserSDKInfoTest, EachSignInMethodSendsAndSavesItsCredentials) {
    SignIn(); // needed for the connection's key
    const std::string common = "@orvane_auth g=4 1=17 2=[abcdef0123] 3=0b ";

    Start("ann", "word", INPUT_LOGIN);
    EXPECT_EQ(Net().NetState(), NetworkStateType::Intro);
    EXPECT_EQ(AuthLogin(), "ann/word" + common + "4=1b");
    Start("bob", "sign", GUEST_INPUT);
    // Too large for 32 bits, so the value also shows that w is sent as a long.
    User().waitingCode = 5'000'000'000;
    EXPECT_EQ(AuthLogin(), "bob/" + common + "4=98b w=5000000000l 8=[sign]");
    // This form identifies the user by the device id, and neither "cid" nor "code" appears in the
    // request. It also leaves the saved login alone, which is still bob's. GUEST_MIGRATE below
    // leads to the same request.
    Start("cid", "code", "key", "pass");
    EXPECT_EQ(AuthLogin(), "abcdef0123/" + common + "4=97b 7=[key] 8=[pass]");
    EXPECT_EQ(Saved(), "bob/sign");
    // With true, a saved login goes before the platform: bob/sign is sent with type 1, like a
    // typed login. At the end of the test nothing is saved, and the same call sends the device id
    // with type 4.
    Start(GOOGLE_PLAY, true);
    EXPECT_EQ(AuthLogin(), "bob/sign" + common + "4=1b");
    Start("key", "pass", GUEST_MIGRATE);
    EXPECT_EQ(AuthLogin(), "abcdef0123/" + common + "4=97b 7=[key] 8=[pass]");

    // Starting as a new guest deletes the login saved before.
    Start(GUEST_LOGIN);
    EXPECT_EQ(AuthLogin(), "abcdef0123/" + common + "4=99b");
    EXPECT_EQ(Saved(), "/");
    Start(GOOGLE_PLAY, true);
    EXPECT_EQ(AuthLogin(), "abcdef0123/" + common + "4=4b");
}

TEST_F(OrvaneUserSDKInfoTest, NewDeviceIdHas32HexDigits) {
    // With the file gone there is no stored id to return, so a new one has to be made.
    std::filesystem::remove(folder + "/device");
    EXPECT_THAT(OrvaneUserSDKInfo::CreateUUID(), MatchesRegex("[0-9a-f]{32}"));
}

TEST_F(OrvaneUserSDKInfoTest, GameLoginContainsTheAuthServersData) {
    // These values come back in the game login below: updateKey as 2=6, and zoneKey in the zone
    // name orvane12. The session key of the account is sent as 12.
    server.Do([](World& world) {
        world.accounts["ann"].id = "ann";
        world.accounts["ann"].password = "word";
        world.nextServer.updateKey = 6;
        world.nextServer.zoneKey = 12;
    });
    Start("ann", "word", INPUT_LOGIN);
    ASSERT_TRUE(UntilScene(GameScene::DataCheck));
    int key = 0;
    server.Do([&](World& world) { key = world.accounts["ann"].sessionKey; });
    EXPECT_THAT(User().ImgUrl(), MatchesRegex("https://.*/eventimg/[0-9]+%29.png"));
    EXPECT_EQ(Written(User().GetGameLoginRequest(Socket())),
              "ann/word@orvane12 g=4 1=[word] 2=6 4=17 5=0b 6=[AB-CDEF01-23456789-0] 8=[" + User().ImgUrl() +
                  "] 9=0b 10=[abcdef0123] 11=0b 12=" + std::to_string(key) + " 13=''");

    // An empty password keeps the saved one, so only the name changes.
    User().SaveLoginInfo("anna", "");
    EXPECT_EQ(Saved(), "anna/word");
    // This deletes the stored login but not the one in memory, so anna/word is still sent. The
    // empty server info is accepted and leaves the keys at -1, which also shows in the zone name.
    OrvaneUserSDKInfo::ClearLoginInfo();
    EXPECT_TRUE(User().SaveServerInfo(std::make_shared<GSObject>(), false));
    EXPECT_THAT(Written(User().GetGameLoginRequest(Socket())),
                MatchesRegex("anna/word@orvane-1 .* 2=-1 .* 9=1b .* 12=-1 .*"));
}

TEST_F(OrvaneUserSDKInfoTest, PasswordIsInNoFileOrLog) {
    // Log lines may come from several threads, so the receiver appends them under a lock.
    std::mutex lock;
    std::string log;
    PlatformLog::SetReceiver([&](LogKind, std::string_view line) {
        const std::lock_guard guard(lock);
        log += line;
    });
    SignIn();
    const std::string token = Socket().serverClient.SessionToken();
    server.Do([](World& world) { world.refusals = {RefusalText(ResultCode::LOGIN_AUTH_FAIL)}; });
    Start(GUEST_LOGIN, true); // uses the saved login
    EXPECT_TRUE(Until([&] { return !Popups().empty(); }));
    Frame(2); // writes the queued log lines
    // The log is read without the lock from here on, so no more lines may arrive.
    PlatformLog::SetReceiver({});
    // Puts the preferences on disk, so that the search through the files covers them too.
    Preferences::Save();

    const std::string password = User().LoginPW();
    ASSERT_THAT(Saved(), MatchesRegex("guest-[0-9a-f]+/" + password));
    // Without this check, an empty log would pass the next two.
    EXPECT_THAT(log, HasSubstr("[AUTH]"));
    EXPECT_THAT(log, Not(HasSubstr(password)));
    EXPECT_THAT(log, Not(HasSubstr(token)));
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
        EXPECT_TRUE(file.is_directory() || ReadFile(file.path()).find(password) == std::string::npos) << file;
}

TEST_F(OrvaneUserSDKInfoTest, RedirectToAnUnknownHostReturnsToTheTitle) {
    ExpectError("doesn't move to the unknown server");
    ExpectError("[260550]");
    ExpectError("TossServer auth ip");
    ExpectError("No server is named");
    Net().orvaneServerInfo.serverHosts = {".game.example"};
    // Each pair has an unknown or empty host in at least one place. The third and fourth contain a
    // text that ends in the known suffix, although the host at its start is other.example, so
    // comparing only the end of the whole text would accept them.
    const std::pair<std::string, std::string> moves[] = {
        {"other.example", "127.0.0.1"},
        {"a.game.example", "other.example"},
        {"a.game.example", "other.example/.game.example"},
        {"other.example:1:other.example:2:.game.example", "127.0.0.1"},
        {"", "127.0.0.1"},
    };
    for (const auto& [address, resourceAddress] : moves) {
        server.Do([&](World& world) { world.nextServer = {address, 1, resourceAddress, "1", 1, 1, true}; });
        StartSignIn();
        ASSERT_TRUE(Until([&] { return !Popups().empty(); }));
        EXPECT_EQ(Net().orvaneServerInfo.IP + " " + Net().orvaneServerInfo.ResDownIP, "127.0.0.1 127.0.0.1");
        // Closing the message ends this attempt, and the next one has to begin from the state
        // None.
        Popup().OnClickEvent();
        ASSERT_TRUE(UntilState(NetworkStateType::None));
    }
}

TEST_F(OrvaneUserSDKInfoTest, RedirectToAKnownHostSignsInThere) {
    ExpectError("TossServer resource ip");
    // Port 0 lets the system choose a free port, which Port() then tells.
    Server next({0, identity.certificate, identity.key});
    next.Hold(Clock::UtcMilliseconds());
    // The empty resource address causes the expected error but doesn't stop the sign-in. The text
    // "33" returns in the asset URL.
    server.Do([&](World& world) { world.nextServer = {"127.0.0.1", next.Port(), "", "33", 1, 1, true}; });
    SignIn();
    EXPECT_EQ(Socket().port, next.Port());
    EXPECT_TRUE(SDKManager::Instance()->IsTossServer);
    EXPECT_FALSE(User().GsIsTossServer);
    EXPECT_EQ(Net().orvaneServerInfo.serverStatusURL, "https://127.0.0.1:8080/servers.jsp");
    EXPECT_THAT(Net().orvaneServerInfo.assetDownURL, MatchesRegex("https://127.0.0.1:[0-9]+/assetbundles/33/android/"));
}

TEST_F(OrvaneUserSDKInfoTest, ServerKeyIsRequestedOnlyWhenNeeded) {
    AllowError("no text");
    const auto manager = SDKManager::Instance();
    const auto update = [&] {
        manager->Request_UpdateServerKey([&] { heard.push_back(std::to_string(manager->g_nServerKey)); });
    };
    const auto answered = [&] { return Until([] { return !Protocol::REQUEST_MY_SERVER_KEY->IsRequesting(); }); };
    SignIn();
    server.Do([](World& world) {
        // The counter lives in the handler: the first request is refused, and the second gets 40 +
        // 2 = 42. A third would get 43.
        world.answers[Protocol::REQUEST_MY_SERVER_KEY] = [asked = 0](auto&, auto&, GSObject& reply) mutable {
            if (++asked == 1) throw Refused{ResultCode::NOT_EXISTS};
            reply.PutInt("1", 40 + asked);
        };
    });
    update();
    EXPECT_TRUE(Until([&] { return manager->NeedToUpdateServerKey(); }));
    EXPECT_THAT(Heard(), ElementsAre());
    // One of these two calls is answered at once with -1 while the request is under way, and the
    // other gets 42 from the reply. The last call gets 42 again instead of 43, so it sent no
    // request.
    update();
    update();
    EXPECT_TRUE(answered());
    update();
    EXPECT_THAT(Heard(), ElementsAre("-1", "42", "42"));
}

} // namespace
