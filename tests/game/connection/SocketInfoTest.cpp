/*
 * Performs the steps of a connection one at a time: connect, log in, get the game server's
 * address, and end. The fixture stops the automatic sign-in, so nothing else moves the state while
 * a test works. Result makes callbacks that write the outcome to results, and Results waits for
 * them and empties the list. The collection socketInfoDatas owns the connections, while the tests
 * mostly hold a Ref, which becomes empty when its connection is gone.
 */
#include "engine/Crypto.h"
#include "ground/core/edition/Project.h"
#include "ground/core/util/AesEncrypter.h"
#include "tests/support/OnlineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using enum eSocketType;

namespace {

class SocketInfoTest : public FirstStartTest {
protected:
    SocketInfoTest() {
        StartSignIn();
        Net().SetNetState(NetworkStateType::None); // the test performs the steps itself
    }
    /// Waits for the results of callbacks made by Result.
    std::vector<std::string> Results(size_t count) {
        Until([&] { return results.size() >= count; });
        return std::exchange(results, {});
    }
    std::function<void(bool)> Result(std::string name) {
        return [this, name](bool result) { results.push_back(name + (result ? " done" : " failed")); };
    }
    // The socket must be in the collection before it connects. A caller that passes a temporary
    // leaves the collection as the owner, so the returned Ref also tells when the connection was
    // removed.
    Ref<SocketInfo> Connected(const std::shared_ptr<SocketInfo>& socket) {
        Net().socketInfoDatas.Add(socket);
        socket->Connect(Result("connect"));
        EXPECT_THAT(Results(1), ElementsAre("connect done"));
        return socket.get();
    }
    Ref<SocketInfo> ConnectedAuth() {
        return Connected(std::make_shared<SocketInfo>("127.0.0.1", server.Port(), AUTH));
    }
    void SignIn() {
        const auto auth = ConnectedAuth();
        // The info is asked for before the login, but its result comes only after the login is
        // done.
        auth->RequestGameServerInfo(Result("info"));
        auth->Login(Result("login"));
        EXPECT_THAT(Results(2), ElementsAre("login done", "info done"));
    }
    void RefuseNext(const std::string& text) {
        server.Do([&](World& world) { world.refusals = {text}; });
    }

    std::vector<std::string> results;
};

TEST_F(SocketInfoTest, UserIsPassedToTheGameServerAndCanSendCommands) {
    SignIn();
    EXPECT_EQ(User().GsPort, server.Port());
    EXPECT_EQ(OrvaneUserSDKInfo::SavedLoginID(), User().LoginID());
    // The address for this second connection came with the info from the first one.
    const auto game = Connected(User().GetServer());
    game->Login(Result("login"));
    EXPECT_THAT(Results(1), ElementsAre("login done"));

    server.Do([](World& world) {
        world.answers[Protocol::FRIEND_LIST] = [](auto&, const Request& request, GSObject& reply) {
            reply.PutInt("1", request.GetInt("1") + 1);
        };
    });
    auto payload = std::make_shared<GSObject>();
    payload->PutInt("1", 7);
    int answer = 0;
    EXPECT_TRUE(Protocol::FRIEND_LIST->Send(payload, [&](bool isSuccess, const auto& reply, const ResultCode*) {
        EXPECT_TRUE(isSuccess);
        answer = reply->GetInt("1");
    }));
    EXPECT_TRUE(Protocol::FRIEND_LIST->IsRequesting());
    EXPECT_FALSE(Protocol::FRIEND_LIST->Send()); // only one request at a time
    EXPECT_TRUE(Until([&] { return answer == 8; }));
    EXPECT_FALSE(Protocol::FRIEND_LIST->IsRequesting());
}

TEST_F(SocketInfoTest, EachStepBeginsASecondAfterTheCall) {
    ExpectError("[260819]");
    auto socket = std::make_shared<SocketInfo>("127.0.0.1", 1, AUTH);
    Net().socketInfoDatas.Add(socket);
    socket->Connect(Result("connect"));
    // The step waits for one second: at 0.9 nothing has begun, and at 1.1 the screen is masked.
    Frame(0.9);
    EXPECT_FALSE(Masked());
    Frame(0.2);
    EXPECT_TRUE(Masked());
    EXPECT_TRUE(UntilInNoTime([&] { return !results.empty(); }));
    EXPECT_THAT(Popups(), ElementsAre(Text(260520)));
    EXPECT_THAT(results, ElementsAre("connect failed"));
}

TEST_F(SocketInfoTest, LoginThatCannotBeEncryptedIsLogged) {
    ExpectError("the connection: ArgumentError"); // there is no session token yet
    const auto socket = std::make_shared<SocketInfo>("127.0.0.1", server.Port(), AUTH);
    // The exception comes a second later, inside the frame. It has to end up in the log there and
    // must not leave Frame.
    socket->Login();
    Frame(1.1);
}

TEST_F(SocketInfoTest, DuplicateLoginIsRetried) {
    ExpectError("[260808]");
    // Only one refusal is prepared, so the second attempt succeeds. The callback hears only "login
    // done", not the refusal before it.
    RefuseNext(RefusalText(ResultCode::DUPLICATION_LOGIN));
    SignIn();
}

TEST_F(SocketInfoTest, QueuedLoginReportsPositionAndTime) {
    ExpectError("[260808]");
    const struct {
        std::vector<std::string> arguments;
        int64_t code;
        int time;
    } cases[] = {
        {{"5000000000", "3", "7"}, 5'000'000'000, 8},
        {{"5", "3"}, 5, 0},
        {{"99999999999999999999", "3", "9999999999"}, 0, 0},
    };
    for (const auto& each : cases) {
        const auto auth = ConnectedAuth();
        // 127 is the key of AUTH_WAITING, and the arguments follow it, as in "127,5,3".
        std::string text = "127";
        for (const auto& argument : each.arguments) text += "," + argument;
        RefuseNext(text);
        auth->Login(Result("login"));
        // None of the cases gives -2, so a change shows that the refusal was read. Login begins
        // its step only a second later and can't have set the code before this line.
        User().waitingCode = -2;
        EXPECT_TRUE(Until([&] { return User().waitingCode != -2; }));
        EXPECT_EQ(User().waitingCode, each.code);
        EXPECT_EQ(User().waitingTime, each.time);
        Net().SetNetState(NetworkStateType::None); // otherwise the client would try to sign in again
        Net().socketInfoDatas.RemoveAll();
    }
    // Waiting in the queue is neither success nor failure, so the login callbacks weren't called.
    EXPECT_TRUE(results.empty());
    const auto auth = ConnectedAuth();
    // The code left by the last case goes into the next request.
    EXPECT_EQ(User().GetAuthLoginRequest(*auth).Data->GetLong("w"), 0);
}

TEST_F(SocketInfoTest, RefusedLoginShowsTheReasonAndAPage) {
    ExpectError("[260808]");
    const auto edition = Project::curProjectInfo();
    const struct {
        const ResultCode* code;
        std::string page; // opened by the first button; empty: there is only one button
    } cases[] = {
        {ResultCode::USER_IS_BANNED},
        {ResultCode::CREATE_ACCOUNT_IMPOSSIBLE},
        {ResultCode::BAD_PASS_ACCOUNT},
        {ResultCode::APPVERSION_FAIL, edition->downloadURL},
        {ResultCode::SERVER_IS_BUSY, edition->communityURL},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.code->ToString());
        // Saved anew for each case, because a wrong password deletes it and the check below would
        // then hold for the following cases too.
        User().SaveLoginInfo("name", "word");
        RefuseNext(RefusalText(each.code));
        ConnectedAuth()->Login(Result("login"));
        EXPECT_THAT(Results(1), ElementsAre("login failed"));
        EXPECT_THAT(Popups(), ElementsAre(Text(each.code->msgID())));
        // only a wrong password deletes the saved login
        EXPECT_EQ(SDKManager::IsNewAccount(), each.code == ResultCode::BAD_PASS_ACCOUNT);
        if (each.page.empty()) {
            EXPECT_FALSE(Popup().OnNoClick);
            Popup().OnClickEvent();
        } else {
            // Copied before the click, since the popup may be gone afterwards. Opening the page
            // keeps the connection, and only the second button returns to the title.
            const auto cancel = Popup().OnNoClick;
            Popup().OnClickEvent();
            EXPECT_THAT(Heard(), ElementsAre("opened " + each.page));
            EXPECT_TRUE(Net().socketInfoDatas.Find());
            cancel();
        }
        EXPECT_FALSE(Net().socketInfoDatas.Find()); // returned to the title
        EXPECT_TRUE(UntilScene(GameScene::Login));
    }
    Frame(3);
    EXPECT_TRUE(Engine::QuitAsked());
}

TEST_F(SocketInfoTest, EndedConnectionIsRemoved) {
    SocketInfoDatas& sockets = Net().socketInfoDatas;
    auto auth = ConnectedAuth();
    const Ref<ServerClient> client = &auth->serverClient;
    sockets.Remove(client, Result("remove"));
    // A second call for a connection that is already ending isn't lost: its callback is called as
    // well.
    sockets.Remove(client, Result("again"));
    EXPECT_THAT(Results(2), ElementsAre("remove done", "again done"));
    EXPECT_FALSE(sockets.Find(AUTH));
    EXPECT_FALSE(auth);
    EXPECT_FALSE(Masked());
    // The connection no longer exists, so there is nothing to wait for and the callback is called
    // at once.
    sockets.Remove(client, Result("gone"));
    EXPECT_THAT(results, ElementsAre("gone done"));
    results.clear();

    auth = ConnectedAuth();
    // Here the server ends the connection, and the client removes it without a call to Remove.
    server.Do([](World& world) { world.users.back().ShowOut("kick"); });
    EXPECT_TRUE(Until([&] { return !auth; }));
}

TEST_F(SocketInfoTest, ConnectionRemovedDuringAnUpdateSendsNoMoreEvents) {
    // kept alive, as in UpdateFunction
    const auto socket = std::make_shared<SocketInfo>("127.0.0.1", server.Port(), AUTH);
    Connected(socket);
    Hear(Protocol::PUBLIC_MESSAGE, "push");
    // The push is sent before the end of the connection, so it has been processed when the loop
    // below stops. The handler must not hear it, because the socket was removed first.
    server.Do([](World& world) {
        world.users.back().Send(Protocol::PUBLIC_MESSAGE, Reply());
        world.users.back().ShowOut("kick");
    });
    Net().socketInfoDatas.RemoveAll();
    // The collection no longer updates this socket, so the test processes its events itself.
    EXPECT_TRUE(Await([&] { socket->serverClient.ProcessEvents(); }, [&] { return !socket->isConnected(); }));
    EXPECT_THAT(Heard(), ElementsAre());
}

TEST_F(SocketInfoTest, NewConnectionWaitsUntilTheOldOneHasEnded) {
    const auto old = ConnectedAuth();
    auto next = std::make_shared<SocketInfo>("127.0.0.1", server.Port(), AUTH);
    // There is room for one connection of each type. The new one is added, and its callback
    // called, only when the old one has ended. Until then Find gives the old one.
    Net().socketInfoDatas.Add(next, [this] { results.push_back("added"); });
    EXPECT_TRUE(results.empty());
    EXPECT_EQ(Net().socketInfoDatas.Find(AUTH), old);
    EXPECT_THAT(Results(1), ElementsAre("added"));
    EXPECT_EQ(Net().socketInfoDatas.Find(AUTH), next.get());
    EXPECT_FALSE(old);
}

TEST_F(SocketInfoTest, DataIsEncryptedOnceBothKeysAreKnown) {
    EXPECT_EQ(Net().GetEncrypterWithKeyIv("pay"), nullptr);
    const std::string key(32, '1'), iv(32, '2');
    Net().SetAES_KEY(key);
    // With the key alone there is still nothing to encrypt with: one method gives null and the
    // other an empty text.
    EXPECT_EQ(Net().GetEncrypterWithKeyIvToBase64("pay"), "");
    Net().SetAES_IV(iv);
    const auto bytes = Net().GetEncrypterWithKeyIv("pay")->Bytes;
    EXPECT_EQ(TextFrom(AesEncrypter(key, iv).decrypt(bytes)), "pay");
    EXPECT_EQ(Net().GetEncrypterWithKeyIvToBase64("pay"), Crypto::ToBase64(bytes));
}

TEST_F(SocketInfoTest, LoginsGoOnlyToKnownServers) {
    ExpectError("doesn't move to the unknown server");
    // Sets only the address. The other values keep their defaults, such as the session key -1 that
    // is checked below.
    const auto block = [](const std::string& host) {
        NextServer next;
        next.address = host;
        return next.ToGSObject();
    };
    // The form used by the authentication server: the block under "1", and under "2" whether the
    // client is sent on to another server.
    const auto info = [&](const std::string& host, bool toss) {
        auto object = std::make_shared<GSObject>();
        object->PutGSObject("1", block(host));
        object->PutByte("2", toss);
        return object;
    };
    Net().orvaneServerInfo.serverHosts = {".game.example"};
    // The host doesn't end in ".game.example", so it is refused and the address stays empty. The
    // same block is accepted further down, once the authentication server has named this host.
    EXPECT_FALSE(User().SaveServerInfo(block("a.other.example"), false));
    EXPECT_EQ(User().GsIP, "");
    // This address comes from the authentication server, so it is trusted from now on.
    EXPECT_TRUE(User().SaveServerInfo(info("a.other.example", false), true));
    EXPECT_TRUE(User().SaveServerInfo(block("b.game.example"), false));
    EXPECT_EQ(User().GsUserSessionKey, -1);
    EXPECT_TRUE(User().SaveServerInfo(block("a.other.example"), false));
    // The suffix begins with a dot, so "evilgame.example" doesn't match it. A host that the client
    // is sent on to must be known already, even if the authentication server names it.
    EXPECT_FALSE(User().SaveServerInfo(info("evilgame.example", true), true));
    EXPECT_TRUE(User().SaveServerInfo(info("c.game.example", true), true));
    EXPECT_TRUE(User().GsIsTossServer);
}

} // namespace
