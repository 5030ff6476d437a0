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

/// A client that has reached the title, and a server that it trusts.
class OnlineTest : public SampleWorld {
protected:
    OnlineTest() : OnlineTest(Start{}) {}
    explicit OnlineTest(const Start& start) : SampleWorld(start), server({0, identity.certificate, identity.key}) {
        Connect();
    }

    static NetworkManager& Net() { return *NetworkManager::Instance(); }
    static OrvaneUserSDKInfo& User() { return *SDKManager::Instance()->UserSdkInfo(); }
    /// The server's clock keeps step, and the server stands still meanwhile: its answers come between two frames.
    void Frame(double seconds = 0) override;
    /// Without a frame: the servers have dealt with all that the client sent, and the client with all it was told.
    void Settle();
    virtual bool IsSettled(const World& world) const;
    /// Frames of a thirtieth of a second, settled after each, so that every run goes the same way.
    void Play(double seconds) {
        for (int i = 0; i < std::lround(seconds * 30); i++) {
            Frame(1.0 / 30);
            Settle();
        }
    }

    /// Runs frames until it holds. The client's time passes only through the connection's own delays and stands still
    /// while the server is at work, so no time-out comes however slow the machine is.
    bool Until(const std::function<bool()>& done);
    /// The same while no time passes at all.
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

    /// As a new guest, or as whom the phone remembers.
    static void StartSignIn() {
        SDKManager::Instance()->SetUserSdkInfo(std::make_shared<OrvaneUserSDKInfo>(ePlatformType::GUEST_LOGIN, true));
    }
    /// From the title to the game server.
    void SignIn() {
        StartSignIn();
        EXPECT_TRUE(UntilScene(GameScene::DataCheck));
    }
    /// Signs in, and stands in for the data check, the lobby and the map.
    void EnterField() {
        SignIn();
        Net().SetNetState(NetworkStateType::InGame);
        SwitchScene(GameScene::Field);
    }

    /// The server keeps silent; the test brings the replies.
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
    /// Hands a reply over as if it had just arrived.
    static void Arrive(const Protocol* protocol, const ResultCode* code = ResultCode::SUCCESS) {
        Net().RecvProtocol(protocol, Reply(code));
    }

    /// A callback or handler that notes its name.
    Protocol::OnGSEvent Note(std::string name) {
        return [this, name](bool isSuccess, const auto&, const ResultCode*) {
            heard.push_back(name + (isSuccess ? "" : " failed"));
        };
    }
    void Hear(const Protocol* protocol, std::string name) { protocol->AddEvent(nullptr, Note(std::move(name))); }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    /// What the open popups say, once those that were closed are gone.
    std::vector<std::string> Popups() {
        Frame(0);
        return PopupMessages();
    }
    /// The one to press; it throws if there is none.
    MessagePopup& Popup() {
        Frame(0);
        return *OpenPopups().at(0);
    }
    static std::string Text(int id) {
        const std::string text = cText::GetText(id, "");
        EXPECT_NE(text, "") << "there is no text " << id;
        return text;
    }
    /// Whether touches are kept from the game.
    static bool Masked() { return !Kit2dUIManager::Instance()->InputFinalEnabled(); }
    static bool& MapLoads() { return OwnChannel().isWaitingMapLoad; }

    bool checksData = false; // whether the data check runs after a sign-in (DownloadingTest.h)
    std::vector<std::string> heard;
    ThrowAwayCertificate identity;
    Server server;

    enum class End {
        Closed, // by the player
        Killed, // by the system, the server too: nobody leaves, and the phone keeps what it had saved
        Lost,   // the phone has nothing left afterwards
    };
    /// The app and the server end. So many hours later both start anew, with what the phone and the world have kept.
    void Sleep(double hours, End end = End::Closed);
    /// What a fixture does with each new run and server beyond that.
    virtual void OpenWorld() {}

private:
    void Connect();
    bool Pass(const std::function<double()>& frameLength, const std::function<bool()>& done);
};

/// The same before anything was downloaded.
class FirstStartTest : public OnlineTest {
protected:
    FirstStartTest() : OnlineTest({.installed = false}) {}
};
