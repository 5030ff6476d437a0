#include "engine/Engine.h"
#include "engine/ServerClient.h"
#include "engine/ServerProtocol.h"
#include "engine/TrustedAuthority.h"
#include "sample/server/Server.h"
#include "tests/Await.h"
#include "tests/ThrowAwayCertificate.h"

#include <benchmark/benchmark.h>

namespace {

/// About a kilobyte, like a list of twelve items.
std::shared_ptr<GSObject> ItemList() {
    auto list = std::make_shared<GSArray>();
    for (int i = 0; i < 12; i++) {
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

void DecodeReplyAndHandOver(benchmark::State& state) {
    GSObject body;
    body.PutString("cmd", "33");
    body.PutGSObject("params", ItemList());
    std::vector<uint8_t> frame;
    ServerProtocol::Append(frame, ServerProtocol::Kind::Extension, body);

    ServerProtocol::Reader reader;
    Signal<ServerEvent&> handlers;
    size_t items = 0;
    handlers.Add(nullptr, [&](ServerEvent& event) { items += event.Params.GetGSObject("params")->GetGSArray("1")->Size(); });
    for (auto _ : state) {
        reader.arrived.insert(reader.arrived.end(), frame.begin(), frame.end());
        while (auto message = reader.Next()) {
            ServerEvent event{nullptr, std::move(message->body)};
            handlers(event);
        }
    }
    benchmark::DoNotOptimize(items);
    state.counters["bytes"] = static_cast<double>(frame.size());
}
BENCHMARK(DecodeReplyAndHandOver)->Unit(benchmark::kMicrosecond);

/// A second of play: 60 frames, each sends 167 requests and pumps once. The time shown is the main thread's own work in
/// that second; `late` counts the replies that weren't there one frame after the last request.
void TenThousandRequestsInASecond(benchmark::State& state) {
    Engine engine;
    ThrowAwayCertificate identity;
    TrustedAuthority::SetFile(identity.certificate);
    Server server({0, identity.certificate, identity.key});
    server.Do([](World& world) {
        world.answers[Protocol::FRIEND_LIST] = [reply = ItemList()](User&, const GSObject&, GSObject& out) { out = *reply; };
    });
    ServerClient client("android", "v1.0");
    int replies = 0;
    bool in = false;
    client.OnLogin.Add(nullptr, [&](ServerEvent&) { in = true; });
    client.OnExtensionResponse.Add(nullptr, [&](ServerEvent&) { replies++; });
    client.Connect("127.0.0.1", server.Port());
    const auto pump = [&] { client.ProcessEvents(); };
    Await(pump, [&] { return client.IsConnected(); });
    LoginRequest login{"bench", "", "orvane_auth"};
    login.Data->PutByte("4", 99);
    client.Login(login);
    Await(pump, [&] { return in && replies == 1; });

    using Clock = std::chrono::steady_clock;
    double late = 0;
    const auto payload = std::make_shared<GSObject>();
    payload->PutInt("1", 1);
    for (auto _ : state) {
        replies = 0;
        Clock::duration busy{};
        auto frame = Clock::now();
        for (int i = 0; i <= 60; i++) {
            const auto start = Clock::now();
            client.ProcessEvents();
            for (int request = 0; i < 60 && request < 167; request++) client.Send("33", payload);
            busy += Clock::now() - start;
            std::this_thread::sleep_until(frame += std::chrono::microseconds(16'667));
        }
        late += 60 * 167 - replies;
        Await(pump, [&] { return replies == 60 * 167; });
        state.SetIterationTime(std::chrono::duration<double>(busy).count());
    }
    state.counters["late"] = benchmark::Counter(late, benchmark::Counter::kAvgIterations);
}
BENCHMARK(TenThousandRequestsInASecond)->UseManualTime()->Iterations(2)->Unit(benchmark::kMillisecond);

} // namespace
