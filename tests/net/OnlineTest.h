#pragma once
#include "core/GameSceneManager.h"
#include "engine/AppFolders.h"
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/TrustedAuthority.h"
#include "net/NetworkManager.h"
#include "net/SDKManager.h"
#include "net/SocketInfo.h"
#include "sample/server/Server.h"
#include "sample/server/User.h"
#include "tests/Await.h"
#include "tests/ThrowAwayCertificate.h"

#include <filesystem>
#include <gtest/gtest.h>

/// A client that has reached the title, and a server that it trusts.
class OnlineTest : public testing::Test {
protected:
    OnlineTest() : server({0, identity.certificate, identity.key}) {
        Clock::Hold();
        AppFolders::Set("", folder);
        TrustedAuthority::SetFile(identity.certificate);
        Net().orvaneServerInfo.PORT = server.Port();
        Until([] { return GameSceneManager::Instance()->BaseScene && !GameSceneManager::Instance()->SceneChanging; });
    }
    ~OnlineTest() override { std::filesystem::remove_all(folder); }

    static NetworkManager& Net() { return *NetworkManager::Instance(); }
    static OrvaneUserSDKInfo& User() { return *SDKManager::Instance()->UserSdkInfo(); }
    void Frame(double seconds) { Clock::Advance(seconds), engine.Frame(); }
    /// Runs frames until it holds. The client's time passes ten times as fast as the server's, so that its delays don't
    /// hold the test up and its time-outs still leave the server room.
    bool Until(std::function<bool()> done) {
        auto last = std::chrono::steady_clock::now();
        return Await([&] {
            const auto now = std::chrono::steady_clock::now();
            Frame(10 * std::chrono::duration<double>(now - std::exchange(last, now)).count());
        }, std::move(done));
    }

    std::string folder = testing::TempDir() + "/OnlineTest" + std::to_string(getpid());
    Engine engine;
    ThrowAwayCertificate identity;
    Server server;
};
