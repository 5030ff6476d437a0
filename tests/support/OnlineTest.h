#pragma once
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Scene.h"
#include "engine/device/AppFolders.h"
#include "engine/net/TrustedAuthority.h"
#include "game/hub/Channel.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/SDKManager.h"
#include "ground/net/SocketInfo.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "sample/files/ThrowAwayCertificate.h"
#include "sample/launch/ConnectionDelay.h"
#include "sample/server/Server.h"
#include "sample/server/User.h"
#include "tests/support/ground/Await.h"
#include "tests/support/ground/Popups.h"
#include "tests/support/ground/SampleWorld.h"

#include <filesystem>
#include <gtest/gtest.h>

/// A client that shows the title, and a server whose certificate it trusts.
class OnlineTest : public SampleWorld {
protected:
    OnlineTest() : OnlineTest(Start{}) {}
    explicit OnlineTest(const Start& start) : SampleWorld(start), server({0, identity.certificate, identity.key}) {
        Connect();
    }

    static NetworkManager& Net() { return *NetworkManager::Instance(); }
    static OrvaneUserSDKInfo& User() { return *SDKManager::Instance()->UserSdkInfo(); }
    /// The server's clock advances with the client's. The server pauses during the frame, so its replies arrive between
    /// two frames.
    void Frame(double seconds = 0) override;
    /// Waits, without a frame, until both the servers and the client have handled all messages sent to them.
    void Settle();
    virtual bool IsSettled(const World& world) const;
    /// Ends the connection of a bot, which is in a std::optional or std::unique_ptr, and waits until the server has
    /// noticed.
    void CutOff(auto& bot) {
        const std::string token = bot->client.SessionToken();
        bot.reset();
        UntilGone(token);
    }
    /// Runs 30 frames a second and settles after each, so that every run is the same.
    void Play(double seconds) {
        for (int i = 0; i < std::lround(seconds * 30); i++) {
            Frame(1.0 / 30);
            Settle();
        }
    }

    /// Runs frames until `done` returns true. The client's clock advances only during the connection's own delays, and
    /// stops while the server is working, so a slow machine causes no timeouts.
    bool Until(const std::function<bool()>& done);
    /// Like Until, but the clock never advances.
    bool UntilInNoTime(const std::function<bool()>& done);
    bool UntilState(const NetworkStateType* state) {
        return Until([=] { return Net().NetState() == state && !GameSceneManager::Instance()->SceneChanging; });
    }
    bool UntilScene(const GameScene* scene) {
        const auto scenes = GameSceneManager::Instance();
        return Until([=] { return scenes->CurScene() == scene && !scenes->SceneChanging; });
    }
    void SwitchScene(const GameScene* scene) {
        GameSceneManager::Instance()->LoadScene(scene);
        EXPECT_TRUE(UntilScene(scene));
    }

    /// Signs in with the guest account saved on the phone, or with a new one.
    static void StartSignIn() {
        SDKManager::Instance()->SetUserSdkInfo(std::make_shared<OrvaneUserSDKInfo>(ePlatformType::GUEST_LOGIN, true));
    }
    /// Goes from the title to the game server.
    void SignIn() {
        StartSignIn();
        EXPECT_TRUE(UntilScene(GameScene::DataCheck));
    }
    /// Signs in and skips the data check, the lobby and the loading of a map.
    void EnterField() {
        SignIn();
        Net().SetNetState(NetworkStateType::InGame);
        SwitchScene(GameScene::Field);
    }

    /// The server doesn't reply to these commands; the test supplies the replies.
    void Unanswered(const std::vector<const Protocol*>& commands) {
        server.Do([&](World& world) {
            for (const Protocol* each : commands) world.answers[each] = [](auto&, auto&, auto&) { throw NoAnswer{}; };
        });
    }
    static std::shared_ptr<GSObject> Reply(const ResultCode* code = ResultCode::SUCCESS) {
        auto reply = std::make_shared<GSObject>();
        reply->PutByte("0", code->Key);
        return reply;
    }
    /// Handles a reply as if it had just arrived.
    static void Arrive(const Protocol* protocol, const ResultCode* code = ResultCode::SUCCESS) {
        Net().RecvProtocol(protocol, Reply(code));
    }

    /// A callback or handler that records its name.
    Protocol::OnGSEvent Note(std::string name) {
        return [this, name](bool isSuccess, const auto&, const ResultCode*) {
            heard.push_back(name + (isSuccess ? "" : " failed"));
        };
    }
    void Hear(const Protocol* protocol, std::string name) { protocol->AddEvent(nullptr, Note(std::move(name))); }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    /// The messages of the open popups, without those that were just closed.
    std::vector<std::string> Popups() {
        Frame(0);
        return PopupMessages();
    }
    /// The oldest open popup; throws if there is none.
    MessagePopup& Popup() {
        Frame(0);
        return *OpenPopups().at(0);
    }
    static std::string Text(int id) {
        const std::string text = cText::GetText(id, "");
        EXPECT_NE(text, "") << "there is no text " << id;
        return text;
    }
    /// Whether touch input is blocked.
    static bool Masked() { return !Kit2dUIManager::Instance()->InputFinalEnabled(); }
    static bool& MapLoads() { return OwnChannel().isWaitingMapLoad; }

    bool checksData = false; // whether the data check runs after a sign-in (DownloadingTest.h)
    std::vector<std::string> heard;
    ThrowAwayCertificate identity;
    Server server;

    enum class End {
        Closed, // closed by the player
        Killed, // the system kills the app and the server: no logout, and only what was saved before is kept
        Lost,   // closed, and then the phone's files are lost
    };
    /// Ends the app and the server, and restarts both `hours` later with their saved data.
    void Sleep(double hours, End end = End::Closed);
    /// Override it to prepare each new run and server.
    virtual void OpenWorld() {}

private:
    void Connect();
    void UntilGone(const std::string& token);
    bool Pass(const std::function<double()>& frameLength, const std::function<bool()>& done);
};

/// An OnlineTest on a phone that has downloaded nothing yet.
class FirstStartTest : public OnlineTest {
protected:
    FirstStartTest() : OnlineTest({.installed = false}) {}
};
