#include "app/title/intro/popups/ServerPopups.h"
#include "game/hub/MultiGameManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/files/Listener.h"
#include "tests/support/OnlineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class NetworkStatesTest : public FirstStartTest {
protected:
    using enum eNetworkStateType;
    /// Returns once the connection is open, just before the login is sent.
    void UntilConnected(eSocketType type) {
        EXPECT_TRUE(Until([=] {
            const auto socket = Net().socketInfoDatas.Find(type);
            return socket && socket->isConnected();
        }));
    }
    /// Waits until the server has accepted the user.
    void UntilServed() {
        EXPECT_TRUE(Until([this] {
            bool isServed = false;
            server.Do([&](World& world) { isServed = !world.users.empty(); });
            return isServed;
        }));
    }
    void DropEveryConnection() {
        server.Do([](World& world) { world.users.clear(); });
    }
};

TEST_F(NetworkStatesTest, StatesFromSignInToTheGame) {
    ExpectError("CharSelectUI"); // this window's bundle wasn't downloaded
    ExpectError("[260808]");
    ExpectError("[10005]");
    std::vector<eNetworkStateType> states;
    Net().OnNetStateStart.Add(nullptr, [&](const NetworkStateType* state) { states.push_back(state->eStateType()); });
    const auto userInfos = std::make_shared<std::atomic<int>>();
    server.Do([&](World& world) {
        world.queue = 1;
        world.answers[Protocol::USER_INFO] = [userInfos](::User& user, const Request& request, GSObject& reply) {
            ++*userInfos;
            CommandAnswer::All().at(Protocol::USER_INFO)(user, request, reply);
        };
        world.answers[Protocol::GUILD_MY] = [](auto&, auto&, auto&) {};
    });
    EXPECT_TRUE(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_LOGIN));
    SignIn();

    Net().SetNetState(NetworkStateType::DB_Check); // done by the data check in the game
    Net().SetNetState(NetworkStateType::Lobby);
    EXPECT_TRUE(UntilScene(GameScene::Lobby));
    Net().SetNetState(NetworkStateType::InGame); // done by the map in the game
    SwitchScene(GameScene::Field);
    EXPECT_EQ(*userInfos, 1);

    DropEveryConnection();
    EXPECT_TRUE(UntilState(NetworkStateType::Game_Server));
    EXPECT_TRUE(UntilState(NetworkStateType::InGame));
    EXPECT_TRUE(Until([] { return !Protocol::USER_INFO->IsRequesting(); }));
    EXPECT_EQ(*userInfos, 2); // the account data is requested again before the map is joined
    EXPECT_EQ(*NetworkManager::NETWORK_CONNECT_TYPE, eNetworkConnectType::DEFAULT);
    EXPECT_TRUE(Masked());
    Net().isReconnnecting = false; // done by the map in the game
    EXPECT_TRUE(Protocol::GUILD_MY->Send(Note("guild")));
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_THAT(Heard(), ElementsAre("guild"));
    EXPECT_FALSE(Masked());

    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    EXPECT_TRUE(UntilState(NetworkStateType::None));
    EXPECT_TRUE(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_LOGIN));
    EXPECT_THAT(Popups(), IsEmpty());
    EXPECT_TRUE(Until([&] {
        bool alone = false;
        server.Do([&](World& world) { alone = world.users.empty(); });
        return alone;
    }));
    EXPECT_THAT(states, ElementsAre(INTRO, AUTH_SERVER, AUTH_SERVER_WAITING, AUTH_SERVER, GAME_SERVER, DATA_DOWN, LOBBY,
                                    IN_GAME, GAME_SERVER, IN_GAME, NONE));
    Net().OnNetStateStart.Clear();
}

TEST_F(NetworkStatesTest, CurrentStateIsntEnteredTwiceAndTheIntroLastsOneFrame) {
    StartSignIn();
    StartSignIn();
    Net().SetNetState(nullptr);
    EXPECT_EQ(Net().curNetState(), INTRO);
    Frame(0);
    EXPECT_EQ(Net().curNetState(), AUTH_SERVER);
    EXPECT_THAT(Net().prevNetState, ElementsAre(NONE, INTRO));
}

TEST_F(NetworkStatesTest, LeavingTheQueueCancelsTheSignIn) {
    ExpectError("[260808]");
    ExpectError("[10004]");
    server.Do([](World& world) { world.refusals = {"127,55,3,9"}; });
    StartSignIn();
    ASSERT_TRUE(UntilState(NetworkStateType::Auth_ServerWaiting));
    const auto popup = Scene::Find<AuthServerWaitingPopup>();
    EXPECT_EQ(std::tuple(popup->uiData->waitingCode, popup->uiData->waitingCount, popup->uiData->waitingSeconds),
              std::tuple(55, 3, 10));

    DropEveryConnection(); // waiting in the queue needs no connection
    EXPECT_TRUE(UntilInNoTime([] { return !Net().socketInfoDatas.Find(); }));
    Frame(9.5);
    EXPECT_THAT(Popups(), IsEmpty());
    EXPECT_EQ(Net().curNetState(), AUTH_SERVER_WAITING);

    popup->OnClickCancelWaiting();
    Frame(5);
    EXPECT_EQ(Net().curNetState(), NONE);
    EXPECT_EQ(User().waitingCode, -1);
    EXPECT_EQ(User().waitingTime, -1);
}

TEST_F(NetworkStatesTest, MaintenanceNoticeIsShown) {
    ExpectError("[260808]");
    server.Do([](World& world) { world.refusals = {RefusalText(ResultCode::SERVER_IS_BUSY, {"until noon"})}; });
    StartSignIn();
    ASSERT_TRUE(UntilState(NetworkStateType::None));
    EXPECT_THAT(Popups(), IsEmpty());
    EXPECT_FALSE(Masked());
    const auto popup = Scene::Find<ServerMaintenancePopup>()->uiData;
    EXPECT_EQ(popup->notice, "until noon");
    popup->urlClick();
    EXPECT_FALSE(Net().socketInfoDatas.Find());
}

TEST_F(NetworkStatesTest, SignInContinuesIfTheAuthServerDisconnectsAfterItsReply) {
    ExpectError("[10004]");
    StartSignIn();
    EXPECT_TRUE(Until([] { return User().GsPort > 0; }));
    DropEveryConnection();
    EXPECT_TRUE(UntilInNoTime([] { return Net().curNetState() == GAME_SERVER; }));
    EXPECT_TRUE(UntilScene(GameScene::DataCheck));
    EXPECT_THAT(Popups(), IsEmpty());
    EXPECT_FALSE(Masked());
}

TEST_F(NetworkStatesTest, FailedSignInShowsTheReason) {
    ExpectError("[10004]");
    ExpectError("has no key");
    ExpectError("[260550]");
    const std::pair<std::function<void(World&)>, int> cases[] = {
        {[](World& world) { world.users.clear(); }, 260527},
        {[](World& world) { world.users.back().ShowOut("ban"); }, 260523},
        // a reply without data
        {[](World& world) { world.users.back().Send(Protocol::LOGIN_SERVER_INFO, Reply()); }, 260520},
    };
    for (const auto& [mishap, text] : cases) {
        SCOPED_TRACE(text);
        StartSignIn();
        UntilConnected(eSocketType::AUTH);
        UntilServed();
        server.Do(mishap);
        ASSERT_TRUE(UntilInNoTime([&] { return !Popups().empty(); }));
        EXPECT_THAT(Popups(), ElementsAre(Text(text)));
        EXPECT_FALSE(Masked());
        Popup().OnClickEvent();
        EXPECT_TRUE(UntilState(NetworkStateType::None));
    }
}

TEST_F(NetworkStatesTest, PlayerCanLeaveAnUnresponsiveServer) {
    ExpectError("[ResponseDelay]");
    const Listener silent(0);
    Net().orvaneServerInfo.PORT = silent.Port();
    StartSignIn();
    EXPECT_TRUE(Until(Masked));
    Frame(29);
    EXPECT_THAT(Popups(), IsEmpty());
    Frame(2);
    EXPECT_THAT(Popups(), ElementsAre(Text(260819)));
    EXPECT_FALSE(Masked());
    Popup().OnClickEvent();
    EXPECT_THAT(Heard(), ElementsAre(testing::StartsWith("opened https://community.")));
    EXPECT_TRUE(UntilState(NetworkStateType::None));

    Net().orvaneServerInfo.PORT = server.Port();
    SignIn();
}

TEST_F(NetworkStatesTest, LobbyNeedsTheAccountData) {
    SignIn();
    server.Do([](World& world) {
        world.answers[Protocol::USER_INFO] = [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_EXISTS}; };
    });
    Net().SetNetState(NetworkStateType::Lobby);
    Clock::Advance(2);
    EXPECT_TRUE(Until([] { return !Protocol::USER_INFO->IsRequesting(); }));
    EXPECT_EQ(GameSceneManager::Instance()->CurScene(), GameScene::DataCheck);
    const auto hub = MultiGameManager::Instance();
    EXPECT_NEAR(hub->ServerTimeResTime - hub->ServerTimeReqTime, 2, 0.01);
}

TEST_F(NetworkStatesTest, ServerChangeLeadsToTheNamedServerAndBackToTheGame) {
    ExpectError("doesn't move to the unknown server");
    AllowError("[10005]"); // the client may have closed the old connection first
    Server next({0, identity.certificate, identity.key});
    next.Hold(Clock::UtcMilliseconds());
    EnterField();
    next.Do([](World& world) {
        Account& account = world.accounts[User().LoginID()];
        account.id = User().LoginID();
        account.password = User().LoginPW();
        account.sessionKey = NextServer().updateKey;
    });
    NextServer address;
    address.port = next.Port();
    address.address = "elsewhere.example";
    Net().Execute_ChangeServer(address.ToGSObject(), true);
    EXPECT_FALSE(GameSceneManager::Instance()->SceneChanging); // no login is sent to the unknown server

    Unanswered({Protocol::GUILD_MY});
    Protocol::GUILD_MY->Send(Note("guild"));
    address.address = "127.0.0.1";
    Net().Execute_ChangeServer(address.ToGSObject(), true);
    DropEveryConnection(); // the old server closes its connection, which isn't an error now
    EXPECT_TRUE(UntilState(NetworkStateType::Game_Server));
    EXPECT_TRUE(UntilState(NetworkStateType::InGame));
    EXPECT_EQ(Net().socketInfoDatas.Find(eSocketType::GAME)->port, next.Port());
    EXPECT_FALSE(Protocol::USER_INFO->IsRequesting()); // the account data is still valid
    EXPECT_FALSE(Protocol::GUILD_MY->IsRequesting()) << "the next server doesn't know this request";
    EXPECT_EQ(*NetworkManager::NETWORK_CONNECT_TYPE, eNetworkConnectType::DEFAULT);
    EXPECT_THAT(Popups(), IsEmpty());
}

} // namespace
