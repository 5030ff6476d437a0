#include "tests/playable/hour/RealClient.h"

#include "engine/Clock.h"
#include "engine/Workers.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/edition/Language.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "sample/files/Files.h"
#include "sample/files/ThrowAwayCertificate.h"
#include "sample/server/Downloads.h"
#include "sample/server/Edition.h"
#include "sample/server/Opening.h"
#include "sample/server/Server.h"
#include "sample/server/shop/Packages.h"
#include "tests/support/ground/Await.h"
#include "tests/support/ground/GivenEdition.h"

#include <filesystem>

namespace {

constexpr double longFrame = 0.2;
constexpr unsigned longFrameOneIn = 200, longFrameOfLoadingOneIn = 2, slowReplyOneIn = 300; // one frame in this many
constexpr int mostFramesToLoad = 8;
constexpr unsigned mostMillisecondsToReply = 1200;

struct Folder {
    char path[512] = {};
};

/// During a download the clock hardly advances, because real servers are working for the client.
bool IsDownloading() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    return scene == GameScene::DataCheck || scene == GameScene::Login;
}

} // namespace

struct RealClient::Premises {
    std::string folder = testing::TempDir() + "RealClient" + std::to_string(getpid());
    ThrowAwayCertificate identity;
    Server server{{0, identity.certificate, identity.key}};
    Files files{{0, identity.certificate, identity.key, "sample/web"}};

    Premises() {
        std::filesystem::create_directories(folder);
        server.Hold(Clock::HeldDate);
        if (const auto given = GivenEdition())
            server.Do([=](World& world) {
                world.Of<Edition>() = Edition::Of(static_cast<int>(*given));
                world.Of<NewcomersOffer>().on = world.Of<Edition>().sellsForMoney;
            });
        OfferDownloads(files, server);
        OpenToPlayers(server, files, true);
        WriteAddresses(folder + "/server.json", server, files, identity.certificate);
    }
    ~Premises() { std::filesystem::remove_all(folder); }
};

RealClient::RealClient() : dice(static_cast<unsigned>(GTEST_FLAG_GET(random_seed))) {
    if (IsFirst()) {
        premises = std::make_unique<Premises>();
        Folder folder;
        premises->folder.copy(folder.path, sizeof folder.path - 1);
        Tell(folder);
    } else StartClient(Told<Folder>().path);
}

RealClient::~RealClient() { AwaitSecond(); }

void RealClient::StartClient(const std::string& folder) {
    Workers::StayOnMainThread(true, [this] { return static_cast<int>(dice() % (mostFramesToLoad + 1)); });
    LaunchOptions options;
    options.frames = 1;     // to run without a display
    options.verbose = true; // the test handles the log itself
    options.language = Language::ENGLISH;
    options.edition = GivenEdition().value_or(ProjectType{});
    options.server = folder + "/server.json";
    options.saves = folder + "/saves";
    options.store = folder + "/store";
    client.emplace(options);
}

void RealClient::Play(const std::function<void()>& deeds) {
    if (IsFirst()) return Serve();
    if (!client->OpenGame()) throw std::runtime_error("the title doesn't open");
    deeds();
    Tell(Turn{.isOver = true});
}

// In the client's process

void RealClient::Step(double seconds) {
    const bool isLoading = GameSettingsManager::Instance()->IsDuringMapProcess();
    if (seconds > 0 && dice() % (isLoading ? longFrameOfLoadingOneIn : longFrameOneIn) == 0) seconds = longFrame;
    if (IsDownloading()) seconds = Engine::WaitForTasks(0.01) ? 0 : std::min(seconds, 0.005);
    played += seconds;
    client->Frame(seconds);
    const auto isAtRest = [this] {
        Tell(Turn{Clock::UtcMilliseconds(), ConnectionState::Own(eSocketType::AUTH),
                  ConnectionState::Own(eSocketType::GAME)});
        return Told<bool>();
    };
    if (!Await([] { NetworkManager::Instance()->socketInfoDatas.UpdateFunction(); }, isAtRest))
        throw std::runtime_error("the client and the server don't come to rest");
}

// In the server's process

void RealClient::Serve() {
    Server& server = premises->server;
    long long date = 0;
    for (Turn turn; !(turn = Told<Turn>()).isOver;) {
        if (std::exchange(date, turn.date) != turn.date) {
            server.AdvanceTo(date);
            SlowTheLine(date);
        }
        bool rests = false;
        server.Do([&](World& world) { rests = turn.auth.IsWhole(world) && turn.game.IsWhole(world); });
        Tell(rests);
    }
}

void RealClient::SlowTheLine(long long date) {
    if (slowUntil > date || (!slowUntil && dice() % slowReplyOneIn)) return;
    const bool begins = !slowUntil;
    slowUntil = begins ? date + 1 + dice() % mostMillisecondsToReply : 0;
    premises->server.Do([=](World& world) {
        for (::User& user : world.users) begins ? user.Lag() : user.CatchUp();
    });
}
