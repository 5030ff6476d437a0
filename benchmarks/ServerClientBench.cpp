/*
 * Measures what replies from the server cost the client, first without the network and then under
 * load. Online sets up the client's engine and a sample server in one process and runs frames
 * until the client has signed in. DecodeReplyAndHandOver then feeds the same encoded bytes to a
 * reader again and again and hands each message to NetworkManager itself.
 * TenThousandRequestsInASecond sends real requests to the server and counts the replies that
 * arrive while frames run. Both use the command GUILD_MY with the reply from ItemList().
 */
#include "app/title/intro/IntroUI.h"
#include "benchmarks/Limit.h"
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/device/AppFolders.h"
#include "engine/net/ServerProtocol.h"
#include "engine/net/TrustedAuthority.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/SDKManager.h"
#include "ground/net/wire/GSCustom.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "sample/files/ThrowAwayCertificate.h"
#include "sample/server/Server.h"
#include "tests/support/ground/Await.h"

#include <benchmark/benchmark.h>
#include <filesystem>
#include <thread>

namespace {

/// Returns about a kilobyte, like a reply with thirteen items.
std::shared_ptr<GSObject> ItemList() {
    auto list = std::make_shared<GSArray>();
    // DecodeReplyAndHandOver expects 13 items in each reply, so change both numbers together.
    for (int i = 0; i < 13; i++) {
        auto item = std::make_shared<GSObject>();
        item->PutLong("1", 1'000'000 + i);
        item->PutInt("2", 40'000 + i);
        item->PutShort("3", 1);
        item->PutByte("4", 2);
        item->PutString("5", "name " + std::to_string(i));
        item->PutIntArray("6", {1, 2, 3, 4});
        item->PutInt("7", i);
        list->AddGSObject(item);
    }
    auto reply = std::make_shared<GSObject>();
    reply->PutByte("0", 1);
    reply->PutGSArray("1", list);
    return reply;
}

/// A client signed in to a server that answers GUILD_MY with ItemList().
struct Online {
    // The members are already built here, so the server has its certificate and its port. The
    // client has to trust that certificate and know that port before UntilScene runs the first
    // frames.
    Online() {
        AppFolders::Set("", folder);
        TrustedAuthority::SetFile(identity.certificate);
        server.Do([](World& world) {
            // The list is built once, when the answer is registered, and not for each request.
            world.answers[Protocol::GUILD_MY] = [list = ItemList()](auto&, auto&, GSObject& reply) { reply = *list; };
        });
        // From here UntilScene moves the time on. The server is given the same held date, so both
        // sides agree on it.
        Clock::Hold();
        server.Hold(Clock::HeldDate);
        // Keeps the title and the data check from running during the measurement.
        *IntroUI::staysBlank = true;
        GameSceneManager::Instance()->OnEndSceneChange.Add(nullptr, [](const GameScene* scene) {
            if (scene == GameScene::DataCheck) GameSceneManager::Instance()->GameScene_Base->SetEnabled(false);
        });
        NetworkManager::Instance()->orvaneServerInfo.PORT = server.Port();
        UntilScene(GameScene::Login);
        // The sign-in data is set once the client has reached the login scene. Arriving at
        // DataCheck shows that it got past the login.
        SDKManager::Instance()->SetUserSdkInfo(std::make_shared<OrvaneUserSDKInfo>(ePlatformType::GUEST_LOGIN));
        UntilScene(GameScene::DataCheck);
    }
    ~Online() { std::filesystem::remove_all(folder); }

    // Runs frames until `scene` is the current one and the change to it is over. Throws if that
    // doesn't happen, so no benchmark measures a client that isn't signed in.
    void UntilScene(const GameScene* scene) {
        const auto frame = [this] {
            // Each round passes 0.02 s of the held time but sleeps only 1 ms, which gives the
            // server's threads real time to answer.
            Clock::Advance(0.02);
            engine.Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        };
        const auto scenes = GameSceneManager::Instance();
        if (!Await(frame, [&] { return scenes->CurScene() == scene && !scenes->SceneChanging; }))
            throw std::runtime_error("The client didn't get through to the server");
    }

    // The process number keeps runs at the same time out of each other's folder.
    const std::string folder = std::filesystem::temp_directory_path() / ("OnlineBench" + std::to_string(getpid()));
    Engine engine;
    ThrowAwayCertificate identity;
    // Declared after `identity`, whose certificate and key it is built with, and so destroyed
    // before it.
    Server server{{0, identity.certificate, identity.key}};
};

/// Measures the time from a reply's bytes until its command's handler has run and the reply is freed.
void DecodeReplyAndHandOver(benchmark::State& state) {
    Online online;
    GSObject body;
    // The command's key leads the message to the handler that is added to GUILD_MY below.
    body.PutString("cmd", std::string(Protocol::GUILD_MY->Key));
    body.PutGSObject("params", ItemList());
    std::vector<uint8_t> frame;
    ServerProtocol::Append(frame, ServerProtocol::Kind::Extension, body);

    ServerProtocol::Reader reader;
    int64_t items = 0;
    // Counts the items and not just the replies, so a list that arrives incomplete is noticed too.
    Protocol::GUILD_MY->AddEvent(nullptr, [&](bool, const auto& reply, const ResultCode*) {
        items += static_cast<int64_t>(reply->GetGSArray("1")->Size());
    });
    for (auto _ : state) {
        reader.arrived.insert(reader.arrived.end(), frame.begin(), frame.end());
        // The event owns the body and ends with each pass, so freeing the reply is part of the
        // measured time.
        while (auto message = reader.Next()) {
            ServerEvent event{nullptr, std::move(message->body)};
            NetworkManager::Instance()->RecvProtocol(GSCustom::GetReceiveProtocol(event),
                                                     GSCustom::GetReceiveData(event));
        }
    }
    if (items != 13 * state.iterations()) state.SkipWithError("replies were lost");
    state.counters["bytes"] = static_cast<double>(frame.size());
}
BENCHMARK(DecodeReplyAndHandOver)->Unit(benchmark::kMicrosecond);
const Limit reply{"DecodeReplyAndHandOver", 10};

/// Simulates a second of play: 60 frames that each send 167 requests. The time shown is the main thread's work in that
/// second. `late` counts the replies still missing one frame after the last request: at most one frame's requests.
void TenThousandRequestsInASecond(benchmark::State& state) {
    Online online;
    int replies = 0;
    // Only successful replies count. A failed one stays missing and makes the wait below give up.
    const auto count = [&](bool isSuccess, const auto&, const ResultCode*) { replies += isSuccess; };
    const auto pump = [&] { online.engine.Frame(); };

    using Clock = std::chrono::steady_clock;
    double late = 0;
    const auto payload = std::make_shared<GSObject>();
    payload->PutInt("1", 1);
    for (auto _ : state) {
        replies = 0;
        Clock::duration busy{};
        // This Clock is the steady clock of the standard library, as real time is measured here,
        // not the engine's held time.
        auto frame = Clock::now();
        // The 61st pass sends nothing and only takes in replies. The other 60 send 167 each,
        // 10,020 in all.
        for (int i = 0; i <= 60; i++) {
            const auto start = Clock::now();
            pump();
            for (int request = 0; i < 60 && request < 167; request++) Protocol::GUILD_MY->Send(payload, count);
            busy += Clock::now() - start;
            // The wake-up time moves on by a fixed step, so a slow frame shortens the next sleep
            // and doesn't delay all later frames. The sleep isn't part of `busy`.
            std::this_thread::sleep_until(frame += std::chrono::microseconds(16'667));
        }
        // Taken before the wait below: with 9,900 replies so far, 120 are late. The wait then
        // fetches the rest, so that none is counted in the next iteration, which starts again from
        // 0.
        late += 60 * 167 - replies;
        if (!Await(pump, [&] { return replies == 60 * 167; })) state.SkipWithError("replies were lost");
        state.SetIterationTime(std::chrono::duration<double>(busy).count());
    }
    state.counters["late"] = benchmark::Counter(late, benchmark::Counter::kAvgIterations);
    // `late` is the sum over the iterations, so the limit grows with them: 334 for two.
    if (late > 167 * static_cast<double>(state.iterations())) state.SkipWithError("the replies lag behind");
}
BENCHMARK(TenThousandRequestsInASecond)->UseManualTime()->Iterations(2)->Unit(benchmark::kMillisecond);

} // namespace
