#pragma once
#include "app/title/intro/IntroUI.h"
#include "sample/server/Downloads.h"
#include "tests/support/TitleWorld.h"

/// A client with nothing installed. Its data check really downloads the sample world's files.
class DownloadingTest : public TitleWorld {
protected:
    explicit DownloadingTest(std::optional<ProjectType> edition = {}) : TitleWorld(edition) {
        checksData = true;
        Offer();
    }
    void OpenWorld() override {
        TitleWorld::OpenWorld();
        Offer();
    }

    /// Waits for the next step: returns the message of the popup that opens, or "lobby".
    std::string Next() {
        const auto scenes = GameSceneManager::Instance();
        const auto isInLobby = [=] { return scenes->CurScene() == GameScene::Lobby && !scenes->SceneChanging; };
        Frame();
        if (!Until([&] { return isInLobby() || !PopupMessages().empty(); })) return "nothing";
        return isInLobby() ? "lobby" : PopupMessages().back();
    }
    /// Call after the tap that signs in.
    bool UntilConnecting() {
        return Await([this] { Frame(Net().NetState() == NetworkStateType::None ? 0.05 : 0); },
                     [] { return Net().NetState() != NetworkStateType::None; });
    }

    /// From the splash to the lobby.
    void SignInAndDownload() {
        Open();
        WaitFor("Welcome to Orvane");
        Tap("Term1/checkBox");
        Tap("Term2/checkBox");
        Tap("Accept");
        ASSERT_TRUE(UntilShown(IntroStateType::MAIN_SCREEN));
        Tap("Touch to start");
        Tap("Play as a guest");
        ASSERT_TRUE(UntilConnecting());
        ASSERT_THAT(Next(), testing::EndsWith("MB will be downloaded."));
        Tap("OK");
        ASSERT_EQ(Next(), "lobby");
    }
    /// Creates a hero. Call in a lobby without heroes.
    void MakeRowan() {
        Wait(2);
        TryTap(Target("selectBtn").Nth(0));
        Wait(2);
        Tap("nextBtn");
        Wait(1);
        Type("inputTxt", "Rowan");
        Tap("nextBtn");
        Wait(3);
    }

private:
    void Offer() {
        OfferDownloads(files, server);
        Net().orvaneServerInfo.RefreshInfo();
    }
};
