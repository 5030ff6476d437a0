#include "app/patch/MinigameLoader.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "tests/support/OnlineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class NetworkManagerRestartTest : public FirstStartTest {
protected:
    using enum eNetworkConnectType;
    using enum Device::Reachability;
    NetworkManagerRestartTest() {
        Net().OnReconnect.Add(nullptr, [this](bool resetAll) { heard.push_back(resetAll ? "reset all" : "reset"); });
    }
    void ShowOut(const std::string& reason) {
        server.Do([&](World& world) { world.users.back().ShowOut(reason); });
        EXPECT_TRUE(UntilInNoTime([] { return !Net().socketInfoDatas.Find(); }));
    }
};

TEST_F(NetworkManagerRestartTest, RestartTypeDependsOnTheSituation) {
    const auto nothing = [] {};
    const struct {
        const char* what;
        std::function<void()> prepare;
        eNetworkConnectType asked, done;
        std::vector<std::string> resets;
    } cases[] = {
        {"from the field", nothing, RECONNECT, RECONNECT, {"reset"}},
        {"with a party", nothing, SERVER_CHANGE, SERVER_CHANGE, {}},
        {"to another server", nothing, SERVER_CHANGE_MOVE, SERVER_CHANGE_MOVE, {"reset"}},
        {"after 9 hours", [] { SDKManager::Instance()->GSInitTime -= 9 * 3600; }, RECONNECT, DEFAULT, {"reset all"}},
        {"awaiting a reply", [] { Protocol::GUILD_MY->Send(); }, RECONNECT, DEFAULT, {"reset all"}},
        {"outside the field", [this] { SwitchScene(GameScene::House); }, RECONNECT, DEFAULT, {"reset all"}},
        {"before the game", [] { Net().SetNetState(NetworkStateType::Lobby); }, RECONNECT, DEFAULT, {"reset all"}},
        {"no network", [] { Device::SetNetworkReachability(NotReachable); }, SERVER_CHANGE, DEFAULT, {"reset all"}},
    };
    Unanswered({Protocol::GUILD_MY, Protocol::USER_INFO});
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        if (Net().NetState() == NetworkStateType::None) EnterField();
        SwitchScene(GameScene::Field);
        each.prepare();
        Net().Execute_RestartApp(each.asked);
        EXPECT_EQ(*NetworkManager::NETWORK_CONNECT_TYPE, each.done);
        EXPECT_EQ(Heard(), each.resets);
        Device::SetNetworkReachability(LocalNetwork);
        EXPECT_TRUE(UntilState(each.done == DEFAULT ? +NetworkStateType::None : NetworkStateType::Game_Server));
        if (each.done == DEFAULT) continue;
        EXPECT_TRUE(UntilState(NetworkStateType::InGame));
    }
}

TEST_F(NetworkManagerRestartTest, RestartWaitsForASceneOrMapToLoad) {
    ExpectError("[10005]");
    EnterField();
    GameSceneManager::Instance()->LoadScene(GameScene::House);
    Net().Execute_RestartApp(DEFAULT);
    EXPECT_EQ(Net().NetState(), NetworkStateType::InGame);
    EXPECT_TRUE(UntilState(NetworkStateType::None));
    EXPECT_THAT(Heard(), ElementsAre("reset all"));

    EnterField();
    MapLoads() = true;
    GameSettingsManager::Instance()->loaded = false;
    ShowOut("idle");
    Frame(5);
    EXPECT_THAT(Heard(), IsEmpty());
    MapLoads() = false;
    GameSettingsManager::Instance()->loaded = true;
    Net().DequeueDelayedProtocol();
    EXPECT_THAT(Heard(), ElementsAre("reset"));

    Net().Execute_RestartApp(RECONNECT); // ignored, as a reconnect is running; a second one would end at the title
    EXPECT_TRUE(UntilState(NetworkStateType::Game_Server));
    EXPECT_TRUE(UntilState(NetworkStateType::InGame));
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(NetworkManagerRestartTest, OnlyARestartEndsTheMinigame) {
    SignIn();
    *MinigameLoader::IsPlayingMinigame = true;
    Arrive(Protocol::RESOURCE_VERSION, ResultCode::NOT_EXISTS);
    EXPECT_EQ(Popups().size(), 1u);
    EXPECT_TRUE(*MinigameLoader::IsPlayingMinigame);
    Arrive(Protocol::RESOURCE_VERSION, ResultCode::RETRY_AUTH);
    EXPECT_FALSE(*MinigameLoader::IsPlayingMinigame);
}

TEST_F(NetworkManagerRestartTest, ReconnectWaitsTenSecondsForTheNetwork) {
    ExpectError("[10005]");
    EnterField();
    Device::SetNetworkReachability(NotReachable);
    ShowOut("idle");
    Frame(9);
    EXPECT_TRUE(OrvaneUIManager::Instance()->isNetworkLoadingOn);
    EXPECT_THAT(Popups(), IsEmpty());
    Device::SetNetworkReachability(MobileData);
    EXPECT_TRUE(UntilState(NetworkStateType::Game_Server));
    EXPECT_TRUE(UntilState(NetworkStateType::InGame));
    EXPECT_THAT(Heard(), ElementsAre("reset"));
    EXPECT_TRUE(Until([] { return !Protocol::USER_INFO->IsRequesting(); }));
    Net().ClearErrorMsgUI();

    SwitchScene(GameScene::Field);
    Device::SetNetworkReachability(NotReachable);
    ShowOut("idle");
    Frame(10.5);
    EXPECT_THAT(Popups(), ElementsAre(Text(260536)));
    EXPECT_FALSE(OrvaneUIManager::Instance()->isNetworkLoadingOn);
    Popup().OnClickEvent();
    EXPECT_THAT(Heard(), ElementsAre("reset all"));
}

TEST_F(NetworkManagerRestartTest, DisconnectReasonCanAlwaysBeClosed) {
    ExpectError("[10005]");
    ExpectError("[260809]");
    EnterField();
    Unanswered({Protocol::GUILD_MY});
    Protocol::GUILD_MY->Send();
    ShowOut("kick");
    EXPECT_THAT(Popups(), ElementsAre(Text(260526)));
    EXPECT_FALSE(Masked());
    Popup().OnClickEvent();
    EXPECT_TRUE(UntilState(NetworkStateType::None));

    EnterField();
    server.Do([](World& world) { world.refusals = {RefusalText(ResultCode::LOGIN_AUTH_FAIL)}; });
    ShowOut("idle"); // causes a reconnect, which blocks the input
    EXPECT_TRUE(Until([&] { return !Popups().empty(); }));
    EXPECT_THAT(Popups(), ElementsAre(Text(260526))); // the player hasn't been told of the other sign-in yet
    EXPECT_FALSE(Masked());
}

TEST_F(NetworkManagerRestartTest, ErrorsAreShownOneAfterTheOther) {
    const auto press = [this](const char* name) { return [this, name] { heard.push_back(name); }; };
    Net().Execute_ErrorPopup("first", press("read"), {});
    Net().Execute_ErrorPopup("second", press("yes"), press("no"));
    Net().Execute_ErrorPopup("second", press("twin"), {});
    EXPECT_THAT(Popups(), ElementsAre("first"));
    Popup().OnClickEvent();
    EXPECT_THAT(Popups(), ElementsAre("second"));
    Popup().OnNoClickEvent();
    EXPECT_THAT(Popups(), IsEmpty());
    EXPECT_THAT(Heard(), ElementsAre("read", "no"));
}

TEST_F(NetworkManagerRestartTest, PlayerCanKeepWaitingForALateReply) {
    ExpectError("[ResponseDelay]");
    EnterField();
    Unanswered({Protocol::RESOURCE_VERSION, Protocol::GUILD_MY});
    const std::string question = Text(260535);
    Protocol::RESOURCE_VERSION->Send(Note("version")); // doesn't block the input
    Frame(20);
    Protocol::GUILD_MY->Send();
    Frame(9);
    EXPECT_THAT(Popups(), IsEmpty());
    Frame(2);
    EXPECT_THAT(Popups(), ElementsAre(question));
    EXPECT_FALSE(Masked()); // the player must be able to answer the popup, although GUILD_MY blocks the input
    Popup().OnNoClickEvent();
    EXPECT_TRUE(Masked());
    Arrive(Protocol::GUILD_MY);
    EXPECT_FALSE(Masked()); // the request for the version still doesn't block the input
    EXPECT_TRUE(Until([] { return !Protocol::REQUEST_PING->IsRequesting(); })); // a ping was sent in the meantime

    Frame(29);
    EXPECT_THAT(Popups(), IsEmpty());
    Frame(2);
    EXPECT_THAT(Popups(), ElementsAre(question));
    server.Do([](World& world) { world.users.back().Send(Protocol::RESOURCE_VERSION, Reply()); });
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_THAT(Heard(), ElementsAre("version"));
    EXPECT_THAT(Popups(), IsEmpty());
}

TEST_F(NetworkManagerRestartTest, MissingRepliesEndInAReconnect) {
    AllowError("no text");
    ExpectError("[ResponseDelay]");
    EnterField();
    Unanswered({Protocol::RESOURCE_VERSION, Protocol::FRIEND_LIST});
    Protocol::RESOURCE_VERSION->Send();
    Protocol::FRIEND_LIST->Send(Note("friends"));
    Frame(31);
    Frame(2);
    EXPECT_THAT(Popups(), ElementsAre(Text(260535)));
    Popup().OnNoClickEvent();
    Frame(1);
    EXPECT_EQ(Popups().size(), 1u);
    EXPECT_EQ(Popup().NpcNo, Protocol::FRIEND_LIST->msgID());
    Popup().OnClickEvent();
    EXPECT_TRUE(UntilState(NetworkStateType::Game_Server));
    EXPECT_TRUE(UntilState(NetworkStateType::InGame));
    EXPECT_THAT(Heard(), ElementsAre("reset"));
    EXPECT_EQ(Protocol::ResponseProtocolCount(), 0);
    EXPECT_TRUE(Protocol::FRIEND_LIST->Send());
}

} // namespace
