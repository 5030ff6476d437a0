#include "ground/net/NetworkManager.h"

#include "engine/device/Files.h"
#include "ground/data/db/OrvaneDataDBType.h"
#include "tests/support/OnlineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class NetworkManagerTest : public FirstStartTest {
protected:
    /// Handles ping replies in place of the field's hub. Returns after the first ping was sent.
    void StartPinging() {
        EnterField();
        Unanswered({Protocol::REQUEST_PING, Protocol::REQUEST_RETURN_TOWN});
        Net().ResetPingPongTimer();
        Frame(29.9);
        EXPECT_FALSE(Protocol::REQUEST_PING->IsRequesting());
        Frame(0.2);
        EXPECT_TRUE(Protocol::REQUEST_PING->IsRequesting());
    }
    static void Pause(double seconds, Device::Reachability afterwards = Device::Reachability::LocalNetwork) {
        Engine::SetPaused(true);
        EXPECT_EQ(Clock::Scale(), 0);
        Clock::Advance(seconds);
        Device::SetNetworkReachability(afterwards);
        Engine::SetPaused(false);
        EXPECT_EQ(Clock::Scale(), 1);
    }
};

TEST_F(NetworkManagerTest, PauseOverFiveMinutesRestartsTheConnection) {
    Pause(301);
    EXPECT_THAT(Popups(), ElementsAre(Text(260525)));
    Popup().OnClickEvent();
    UntilScene(GameScene::Login);

    EnterField();
    Pause(299);
    EXPECT_FALSE(Net().isReconnnecting);
    Pause(301);
    EXPECT_TRUE(Net().isReconnnecting);
}

TEST_F(NetworkManagerTest, NetworkChangeDuringAPauseRestartsTheConnection) {
    EnterField();
    Pause(1, Device::Reachability::MobileData);
    EXPECT_TRUE(Net().isReconnnecting);
}

TEST_F(NetworkManagerTest, ThePingMeasuresTheNetworkOnly) {
    StartPinging();
    Frame(0.25);
    MapLoads() = true;
    Arrive(Protocol::REQUEST_PING);
    Frame(5); // the reply has to wait while the map loads
    MapLoads() = false;
    Net().DequeueDelayedProtocol();
    Frame(0.1);
    Frame(30.1);
    EXPECT_NEAR(Net().GetLatencyOfCurrentNode(), 250, 1);
}

TEST_F(NetworkManagerTest, NextPingWaitsForTheReplyUnlessItWasDropped) {
    AllowError("no text");
    StartPinging();
    Frame(31);
    Frame(31);
    EXPECT_EQ(Popups().size(), 1u);
    MapLoads() = true;
    Arrive(Protocol::REQUEST_PING);
    Protocol::REQUEST_RETURN_TOWN->Send();
    EXPECT_FALSE(Protocol::REQUEST_PING->IsRequesting()); // no second ping was sent
    Frame(0);
    Frame(30.1);
    EXPECT_TRUE(Protocol::REQUEST_PING->IsRequesting());
}

TEST_F(NetworkManagerTest, DataFromAnotherServerIsDeleted) {
    const std::string file = OrvaneMainDBType::dirPath() + "/kept";
    Net().orvaneServerInfo.dataDownURL = "https://one.example/";
    Net().CheckResServer();
    std::filesystem::create_directories(OrvaneMainDBType::dirPath());
    WriteFile(file, "data");
    OrvaneMainDBType::SetmdbVer(5);
    Net().CheckResServer();
    EXPECT_EQ(ReadFile(file), "data");

    Net().orvaneServerInfo.dataDownURL = "https://two.example/";
    Net().CheckResServer();
    EXPECT_FALSE(std::filesystem::exists(file));
    EXPECT_EQ(OrvaneMainDBType::mdbVer(), -1);
}

} // namespace
