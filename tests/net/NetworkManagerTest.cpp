/*
 * Runs the network manager against a local server and checks its states, the order of replies,
 * input masking, time-outs and restarts. EnterField brings a test into the game; Unanswered keeps
 * the server silent for some protocols, so that RecvProtocol can hand in their replies at a chosen
 * moment. Time moves by Frame, or by Until where the server has to do its part. Many results
 * depend on exact sums of these frames, so changing one duration can move a time-out past its
 * check.
 */
#include "net/NetworkManager.h"

#include "engine/Format.h"
#include "engine/Input.h"
#include "engine/Scene.h"
#include "field/MultiGameManager.h"
#include "net/PriorityQueueingType.h"
#include "tests/net/OnlineTest.h"
#include "ui/framework/PlainPopup.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using enum eNetworkConnectType;

namespace {

class NetworkManagerTest : public OnlineTest {};

TEST_F(NetworkManagerTest, TheWholeRoad) {
    std::vector<std::string_view> states;
    Net().OnNetStateStart.Add(nullptr, [&](const NetworkStateType* state) { states.push_back(state->Desc); });
    int userInfos = 0;
    server.Do([&](World& world) {
        world.refusals = {"127,55,3,1"}; // two seconds in the queue
        world.answers[Protocol::USER_INFO] = [&](auto&, const GSObject&, GSObject&) { userInfos++; };
    });
    SignIn();
    EXPECT_EQ(User().GsPort, server.Port());

    Net().SetNetState(NetworkStateType::DB_Check);
    Net().SetNetState(NetworkStateType::Lobby);
    EXPECT_TRUE(Until([] { return GameSceneManager::Instance()->CurScene() == GameScene::Lobby; }));
    EXPECT_TRUE(UntilState(NetworkStateType::Lobby));
    Net().SetNetState(NetworkStateType::InGame);
    SwitchScene(GameScene::Field);
    EXPECT_EQ(userInfos, 1);

    // The server throws the user out, and the client must find its way back into the game without
    // being told to.
    server.Do([](World& world) { world.users.back().ShowOut("idle"); });
    EXPECT_TRUE(UntilState(NetworkStateType::Game_Server));
    EXPECT_TRUE(UntilState(NetworkStateType::InGame));
    EXPECT_TRUE(Until([&] { return userInfos == 2; })); // asked again before the map is joined again
    EXPECT_EQ(*NetworkManager::NETWORK_CONNECT_TYPE, DEFAULT);

    Net().Execute_RestartApp(DEFAULT);
    EXPECT_TRUE(UntilState(NetworkStateType::None));
    EXPECT_FALSE(Net().socketInfoDatas.Find());
    const auto name = [](const NetworkStateType* state) { return state->Desc; };
    // The descriptions read: intro, authentication server, its queue, authentication server again,
    // game server, DB resource check, character selection, game, then game server and game for the
    // reconnection. The queue stands between two authentications because of the single refusal set
    // above.
    EXPECT_THAT(states, ElementsAre("인트로", "인증 서버", "인증 서버 대기열", "인증 서버", "게임 서버", "DB 리소스 체크",
                                    "캐릭터 선택창", "게임", "게임 서버", "게임", name(NetworkStateType::None)));
}

TEST_F(NetworkManagerTest, RepliesOfAMoveComeInOrder) {
    EnterField();
    Hear(Protocol::JOIN_GAME_MAP, "join");
    Hear(Protocol::RESULT_FIELDMAP_ALL_CHARINFO, "others");
    Hear(Protocol::GUILD_MESSAGE, "guild");
    Unanswered({Protocol::JOIN_GAME_MAP, Protocol::REQUEST_ENTER_MULTI_DUNGEON, Protocol::GUILD_MY});
    EXPECT_TRUE(Protocol::JOIN_GAME_MAP->Send());
    EXPECT_FALSE(Protocol::REQUEST_RETURN_TOWN->Send()); // no other move meanwhile
    EXPECT_TRUE(Protocol::GUILD_MY->Send());

    // Both replies arrive before that of the move and are held. When the move is answered it comes
    // first, and the others follow by priority rather than arrival: the guild message came first
    // but is heard last.
    Net().RecvProtocol(Protocol::GUILD_MESSAGE, Reply());
    Net().RecvProtocol(Protocol::RESULT_FIELDMAP_ALL_CHARINFO, Reply());
    EXPECT_THAT(Heard(), ElementsAre());
    Net().RecvProtocol(Protocol::JOIN_GAME_MAP, Reply());
    EXPECT_THAT(Heard(), ElementsAre("join", "others", "guild"));
    EXPECT_FALSE(Net().isQueueingProtocol());

    // A refused move frees the way at once.
    EXPECT_TRUE(Protocol::REQUEST_ENTER_MULTI_DUNGEON->Send());
    Net().RecvProtocol(Protocol::REQUEST_ENTER_MULTI_DUNGEON, Reply(ResultCode::FAIL));
    EXPECT_FALSE(Net().isQueueingProtocol());
}

TEST_F(NetworkManagerTest, RepliesWaitWhileAMapLoads) {
    EnterField();
    auto& loading = MultiGameManager::Instance()->channelInfo.isWaitingMapLoad;
    std::vector<std::string> answers;
    const auto note = [&](std::string name) {
        // The callback keeps its own copy of the name, since it runs after note has returned, but
        // writes into the shared answers.
        return [&answers, name](bool isSuccess, const auto& reply, const ResultCode*) {
            answers.push_back(name + (isSuccess ? " after " + Format("{0:F1}", NetworkManager::GetProtocolDelayedTime(reply)) : " dropped"));
        };
    };
    Unanswered({Protocol::GUILD_MY, Protocol::REQUEST_SNS_MOTION});
    loading = true;
    EXPECT_TRUE(Protocol::GUILD_MY->Send({}, note("guild")));
    EXPECT_TRUE(Protocol::REQUEST_SNS_MOTION->Send({}, note("first motion")));
    Net().RecvProtocol(Protocol::GUILD_MY, Reply());
    Net().RecvProtocol(Protocol::REQUEST_SNS_MOTION, Reply()); // LOW: nobody may act on it any more
    EXPECT_TRUE(Protocol::REQUEST_SNS_MOTION->Send({}, note("second motion")));
    Frame(2);
    // The map is still loading, so this releases nothing. Just the dropped motion has been
    // reported, as a failure.
    Net().DequeueDelayedProtocol();
    EXPECT_THAT(answers, ElementsAre("first motion dropped"));

    loading = false;
    Net().RecvProtocol(Protocol::REQUEST_SNS_MOTION, Reply());
    Net().DequeueDelayedProtocol();
    // The guild reply was parked before the two-second frame and reports that delay; the second
    // motion came after loading and reports none.
    EXPECT_THAT(answers, ElementsAre("first motion dropped", "second motion after 0.0", "guild after 2.0"));
}

TEST_F(NetworkManagerTest, InputIsMaskedWhileRepliesAreAwaited) {
    // Puts a finger down and sees whether a frame lets it through. The finger is lifted in a frame
    // of its own so that the next probe starts without one.
    const auto masked = [] {
        Input::Feed({1, Touch::Phase::Began, {}});
        Input::BeginFrame();
        const bool off = Input::Touches().empty();
        Input::Feed({1, Touch::Phase::Ended, {}});
        Input::BeginFrame();
        return off;
    };
    // Two waits mask the input and the ping's doesn't. The mask must last until the second of the
    // two is answered.
    Net().AddResponseCheck(Protocol::GUILD_MY, true);
    Net().AddResponseCheck(Protocol::GUILD_INFO, true);
    Net().AddResponseCheck(Protocol::REQUEST_PING, false);
    Net().RemoveResponseCheck(Protocol::GUILD_MY);
    EXPECT_TRUE(masked());
    Net().RemoveResponseCheck(Protocol::GUILD_INFO);
    EXPECT_FALSE(masked());

    // A late reply: the question can be answered though another wait masks the input.
    Frame(20);
    Net().AddResponseCheck(Protocol::GUILD_MY, true);
    // The ping has now been awaited for 20 + 11 + 1.1 = 32.1 seconds and brings up the question,
    // while the guild wait is just 12.1 seconds old.
    Frame(11);
    Frame(1.1);
    ASSERT_EQ(Popups().size(), 1u);
    EXPECT_FALSE(masked());
    Popups()[0]->Cancel(); // goes on waiting, as unmasked as before
    Frame(0);
    Net().RemoveResponseCheck(Protocol::GUILD_MY);
    EXPECT_FALSE(masked());
    // Cancelling started the count anew: nothing shows after 29 seconds, and the question is back
    // after 33.1.
    Frame(29);
    EXPECT_EQ(Popups().size(), 0u);
    Frame(3);
    Frame(1.1);
    ASSERT_EQ(Popups().size(), 1u);
    Net().RemoveResponseCheck(Protocol::REQUEST_PING); // it came after all
    Frame(0);
    EXPECT_EQ(Popups().size(), 0u);
}

TEST_F(NetworkManagerTest, HowTheConnectionStartsAgain) {
    // Each row asks for one kind of restart and names the kind that is carried out. Where the
    // connection can't simply be resumed, the request falls back to DEFAULT, which leads to the
    // state None.
    const struct {
        const char* what;
        std::function<void(NetworkManagerTest&)> prepare;
        eNetworkConnectType asked, done;
    } cases[] = {
        {"from the field", [](auto&) {}, RECONNECT, RECONNECT},
        {"after 9 hours", [](auto& t) { SDKManager::Instance()->GSInitTime = Clock::Time() - 9 * 3600; }, RECONNECT, DEFAULT},
        {"while a reply is awaited", [](auto&) { Net().AddResponseCheck(Protocol::GUILD_MY, true); }, RECONNECT, DEFAULT},
        {"outside the field", [this](auto&) { SwitchScene(GameScene::House); }, RECONNECT, DEFAULT},
        {"without network", [](auto&) { Device::SetNetworkReachability(Device::Reachability::NotReachable); }, SERVER_CHANGE, DEFAULT},
        {"with a party", [](auto&) {}, SERVER_CHANGE, SERVER_CHANGE},
    };
    EnterField();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        Net().SetNetState(NetworkStateType::InGame);
        SwitchScene(GameScene::Field);
        each.prepare(*this);
        Net().Execute_RestartApp(each.asked);
        EXPECT_EQ(*NetworkManager::NETWORK_CONNECT_TYPE, each.done);
        EXPECT_EQ(Net().NetState() == NetworkStateType::None, each.done == DEFAULT);
        // Undoes what a row may have changed. The scene change has to end as well, because a
        // restart asked for during one is put off.
        Device::SetNetworkReachability(Device::Reachability::LocalNetwork);
        Until([] { return !GameSceneManager::Instance()->SceneChanging; });
        SDKManager::Instance()->GSInitTime = Clock::Time();
    }
}

TEST_F(NetworkManagerTest, ARestartAskedForWhileASceneLoadsComesAfterIt) {
    EnterField();
    GameSceneManager::Instance()->LoadScene(GameScene::House);
    Net().Execute_RestartApp(DEFAULT);
    // The request is only remembered at first. It is carried out after House has loaded and leads
    // on to the login scene.
    EXPECT_EQ(Net().NetState(), NetworkStateType::InGame);
    EXPECT_TRUE(UntilState(NetworkStateType::None));
    EXPECT_EQ(GameSceneManager::Instance()->CurScene(), GameScene::Login);
}

TEST_F(NetworkManagerTest, ErrorsShowOneAfterTheOther) {
    std::string pressed;
    const auto press = [&](const char* name) { return [&pressed, name] { pressed += name; }; };
    Net().Execute_ErrorPopup("first", press("1"), {});
    Net().Execute_ErrorPopup("second", press("2"), press("c"));
    // The same text is already waiting, so this call adds no third popup and its handler never
    // runs.
    Net().Execute_ErrorPopup("second", press("x"), {});
    Frame(0);
    ASSERT_EQ(Popups().size(), 1u);
    EXPECT_EQ(Popups()[0]->message, "first");
    Popups()[0]->Yes();
    Frame(0);
    ASSERT_EQ(Popups().size(), 1u);
    Popups()[0]->Cancel();
    Frame(0);
    EXPECT_EQ(Popups().size(), 0u);
    EXPECT_EQ(pressed, "1c");
}

TEST_F(NetworkManagerTest, APauseLongerThanFiveMinutesStartsAgain) {
    EnterField();
    const auto pause = [&](double seconds) {
        Engine::SetPaused(true);
        EXPECT_EQ(Clock::Scale(), 0);
        // The clock moves without a frame, as for an application in the background. The limit lies
        // between the 299 and 301 seconds tried below.
        Clock::Advance(seconds);
        Engine::SetPaused(false);
        EXPECT_EQ(Clock::Scale(), 1);
    };
    pause(299);
    Frame(0);
    EXPECT_EQ(Net().NetState(), NetworkStateType::InGame);
    pause(301);
    EXPECT_TRUE(UntilState(NetworkStateType::Game_Server));
}

TEST_F(NetworkManagerTest, ThePingMeasuresTheNetworkOnly) {
    EnterField();
    Unanswered({Protocol::REQUEST_PING});
    // The latency is taken when ReceivedPong is called, and this handler runs only once the parked
    // reply is released.
    Protocol::REQUEST_PING->AddEvent(nullptr, [&](bool, const auto&, const ResultCode*) { Net().ReceivedPong(); });
    Net().ResetPingPongTimer();
    Frame(30.1);
    EXPECT_TRUE(Protocol::REQUEST_PING->IsRequesting());
    Frame(0.25);
    auto& loading = MultiGameManager::Instance()->channelInfo.isWaitingMapLoad;
    loading = true;
    Net().RecvProtocol(Protocol::REQUEST_PING, Reply());
    Frame(5); // parked
    loading = false;
    Net().DequeueDelayedProtocol();
    Frame(0.1);
    Frame(30.1);
    // The reply arrived after 0.25 seconds and was parked for 5. Just the 250 milliseconds on the
    // network count, not 5250.
    EXPECT_NEAR(Net().GetLatencyOfCurrentNode(), 250, 1);
}

} // namespace
