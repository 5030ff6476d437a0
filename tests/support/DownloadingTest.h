#pragma once
#include "sample/server/Downloads.h"
#include "tests/support/TitleWorld.h"

/// A client with nothing installed, whose data check runs for real against the sample world's downloads.
class DownloadingTest : public TitleWorld {
protected:
    explicit DownloadingTest(std::optional<ProjectType> edition = {}) : TitleWorld(edition) {
        checksData = true;
        OfferDownloads(files, server);
        Net().orvaneServerInfo.RefreshInfo();
    }

    /// What the check comes to next: the message of a popup, or "lobby".
    std::string Next() {
        const auto scenes = GameSceneManager::Instance();
        const auto isInLobby = [=] { return scenes->CurScene() == GameScene::Lobby && !scenes->SceneChanging; };
        Frame();
        if (!Until([&] { return isInLobby() || !PopupMessages().empty(); })) return "nothing";
        return isInLobby() ? "lobby" : PopupMessages().back();
    }
};
