#include "tests/support/OnlineTest.h"

#include "engine/Json.h"
#include "engine/Numbers.h"
#include "sample/server/Edition.h"
#include "tests/support/ConnectionState.h"
#include "tests/support/ground/GivenDate.h"
#include "tests/support/ground/GivenEdition.h"
#include "tests/support/ground/Player.h"

void OnlineTest::Connect() {
    server.Hold(ServersDate(Clock::UtcMilliseconds()));
    if (const auto given = GivenEdition(); given && !start.edition)
        server.Do([=](World& world) { world.Of<Edition>() = Edition::Of(static_cast<int>(*given)); });
    TrustedAuthority::SetFile(identity.certificate);
    Device::SetUrlOpener([this](const std::string& page) { heard.push_back("opened " + page); });
    Net().orvaneServerInfo.PORT = server.Port();
    // This scene would start the data check. Disabled before its start, it does nothing.
    GameSceneManager::Instance()->OnEndSceneChange.Add(nullptr, [this](const GameScene* scene) {
        if (scene == GameScene::DataCheck) GameSceneManager::Instance()->GameScene_Base->SetEnabled(checksData);
    });
    UntilScene(GameScene::Login);
}

void OnlineTest::Sleep(double hours, End end) {
    const long long then = Clock::UtcMilliseconds() + std::llround(hours * 3'600'000);
    const std::string saves = folder + "-before";
    std::string world;
    Edition edition;
    const auto save = [&] {
        server.Do([&](World& all) {
            world = all.Saved().Dump();
            edition = all.Of<Edition>();
        });
    };
    if (end == End::Killed) {
        save();
        std::filesystem::copy(folder, saves, std::filesystem::copy_options::recursive);
    }
    StartAgain(then, [&] {
        if (end == End::Killed) {
            std::filesystem::remove_all(folder);
            std::filesystem::rename(saves, folder);
        } else save();
        if (end == End::Lost) std::filesystem::remove_all(folder);
        server.~Server();
        new (&server) Server({0, identity.certificate, identity.key});
        server.Hold(ServersDate(then));
        server.Do([&](World& all) {
            all.Of<Edition>() = edition;
            all.Restore(Json::Parse(world));
        });
    });
    Connect();
    OpenWorld();
}

void OnlineTest::Frame(double seconds) {
    const auto still = server.StandStill(); // the server sends nothing until the frame is over
    if (seconds > 0) {
        Clock::Advance(seconds);
        server.AdvanceTo(ServersDate(Clock::UtcMilliseconds()));
    }
    engine.Frame();
}

void OnlineTest::Settle() {
    const auto isSettled = [this] {
        bool settled = false;
        server.Do([&](World& world) { settled = IsSettled(world); });
        return settled;
    };
    // UpdateFunction keeps each connection alive while its listeners switch servers.
    EXPECT_TRUE(Await([] { Net().socketInfoDatas.UpdateFunction(); }, isSettled));
}

bool OnlineTest::IsSettled(const World& world) const {
    return ConnectionState::Own(eSocketType::AUTH).IsWhole(world) && ConnectionState::Own().IsWhole(world);
}

void OnlineTest::UntilGone(const std::string& token) {
    const auto isGone = [&] {
        bool gone = false;
        server.Do([&](World& world) { gone = !std::ranges::count(world.users, token, &::User::token); });
        return gone;
    };
    EXPECT_TRUE(Await([] {}, isGone));
}

bool OnlineTest::Until(const std::function<bool()>& done) {
    return Pass([] { return IsConnectionDelaying() ? 0.25 : SlowLine() > 0 ? 1.0 / 30 : 0; }, done);
}

bool OnlineTest::UntilInNoTime(const std::function<bool()>& done) {
    return Pass([] { return 0; }, done);
}

bool OnlineTest::Pass(const std::function<double()>& frameLength, const std::function<bool()>& done) {
    const uint64_t dice = Random::Next();
    const bool came = Await([&] { Frame(frameLength()); }, done);
    Random::SetSeed(dice); // later random numbers don't depend on how many frames this took
    return came;
}
