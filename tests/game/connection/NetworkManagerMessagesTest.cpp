#include "ground/net/PriorityQueueingType.h"
#include "tests/support/OnlineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class NetworkManagerMessagesTest : public FirstStartTest {
protected:
    NetworkManagerMessagesTest() {
        EnterField();
        Unanswered({Protocol::JOIN_GAME_MAP, Protocol::REQUEST_ENTER_MULTI_DUNGEON, Protocol::REQUEST_RETURN_TOWN,
                    Protocol::GUILD_MY, Protocol::FRIEND_LIST, Protocol::REQUEST_SNS_MOTION,
                    Protocol::REQUEST_COMPLETE_COLLECT});
    }
};

TEST_F(NetworkManagerMessagesTest, RepliesDuringAMapChangeArriveInOrder) {
    Hear(Protocol::JOIN_GAME_MAP, "join");
    Hear(Protocol::RESULT_FIELDMAP_ALL_CHARINFO, "others");
    Hear(Protocol::GUILD_MY, "guild");
    EXPECT_TRUE(Protocol::JOIN_GAME_MAP->Send());
    EXPECT_FALSE(Protocol::REQUEST_RETURN_TOWN->Send()); // only one map change at a time
    EXPECT_TRUE(Protocol::GUILD_MY->Send());

    Arrive(Protocol::GUILD_MY);
    Arrive(Protocol::RESULT_FIELDMAP_ALL_CHARINFO);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_TRUE(Masked());
    Arrive(Protocol::JOIN_GAME_MAP);
    EXPECT_THAT(Heard(), ElementsAre("join", "others", "guild"));
    EXPECT_FALSE(Net().isQueueingProtocol());
    EXPECT_FALSE(Masked());
}

TEST_F(NetworkManagerMessagesTest, InterruptedMapChangeUnblocksMessages) {
    const auto isFree = [] { return !Net().isQueueingProtocol() && !Masked(); };
    auto keepingTheMap = std::make_shared<GSObject>();
    keepingTheMap->PutByte("2", 1);
    Protocol::JOIN_GAME_MAP->Send(keepingTheMap);
    Arrive(Protocol::JOIN_GAME_MAP);
    EXPECT_TRUE(isFree());

    Protocol::REQUEST_RETURN_TOWN->Send();
    Arrive(Protocol::REQUEST_RETURN_TOWN, ResultCode::RESULT_PROTOCOL_FAIL);
    EXPECT_TRUE(isFree());

    // refused halfway, and the handler immediately requests another map change
    Protocol::REQUEST_COMPLETE_COLLECT->Send();
    Protocol::RESULT_ENTER_BEHEMOTH->AddEvent(
        nullptr, [](bool, const auto&, const ResultCode*) { Protocol::REQUEST_RETURN_TOWN->Send(); });
    Arrive(Protocol::REQUEST_COMPLETE_COLLECT);
    Arrive(Protocol::RESULT_ENTER_BEHEMOTH, ResultCode::RESULT_PROTOCOL_FAIL);
    EXPECT_TRUE(Net().isQueueingProtocol());
    Arrive(Protocol::REQUEST_RETURN_TOWN, ResultCode::RESULT_PROTOCOL_FAIL);
    EXPECT_TRUE(isFree());

    Protocol::REQUEST_ENTER_MULTI_DUNGEON->Send();
    MapLoads() = true; // so that only the result code can end the map change
    Arrive(Protocol::REQUEST_ENTER_MULTI_DUNGEON, ResultCode::FAIL);
    EXPECT_FALSE(Net().isQueueingProtocol());
}

TEST_F(NetworkManagerMessagesTest, RepliesWaitWhileAMapLoads) {
    AllowError("has no key"); // the game's own handlers also receive the test's empty replies
    const auto note = [this](std::string name) {
        return [this, name](bool isSuccess, const auto& reply, const ResultCode*) {
            const float waited = NetworkManager::GetProtocolDelayedTime(reply);
            heard.push_back(name + (isSuccess ? Format(" after {0:F1}", waited) : " dropped"));
        };
    };
    Protocol::RESULT_FIELDMAP_ALL_CHARINFO->AddEvent(nullptr, note("others"));
    Hear(Protocol::REQUEST_FIELDMAP_ALLSEND, "step");
    Hear(Protocol::REQUEST_SNS_MOTION, "a motion");
    MapLoads() = true;
    EXPECT_TRUE(Protocol::GUILD_MY->Send(note("guild")));
    EXPECT_TRUE(Protocol::REQUEST_SNS_MOTION->Send(note("own motion")));
    Arrive(Protocol::GUILD_MY);
    Arrive(Protocol::RESULT_FIELDMAP_ALL_CHARINFO);
    Arrive(Protocol::REQUEST_FIELDMAP_ALLSEND);
    const auto othersMotion = Reply(); // priority LOW: outdated after the map change
    othersMotion->PutInt("c", 12345);
    Net().RecvProtocol(Protocol::REQUEST_SNS_MOTION, othersMotion);
    Arrive(Protocol::REQUEST_SNS_MOTION);
    Frame(2);
    Net().DequeueDelayedProtocol();
    EXPECT_THAT(Heard(), IsEmpty());

    MapLoads() = false;
    Net().DequeueDelayedProtocol();
    EXPECT_THAT(Heard(), ElementsAre("others after 2.0", "guild after 2.0", "a motion", "own motion after 2.0"));
    Frame(40);
    EXPECT_THAT(Popups(), IsEmpty()); // no reply is expected any more
}

TEST_F(NetworkManagerMessagesTest, WaitingMessagesComeBeforeLaterOnes) {
    Hear(Protocol::GUILD_MY, "guild");
    Hear(Protocol::FRIEND_LIST, "friends");
    Hear(Protocol::RESULT_OTHER_CHANGE_TITLE, "another's title");
    MapLoads() = true;
    Arrive(Protocol::RESULT_OTHER_CHANGE_TITLE);
    Arrive(Protocol::GUILD_MY);
    MapLoads() = false;
    EXPECT_THAT(Heard(), IsEmpty());
    Arrive(Protocol::FRIEND_LIST);
    EXPECT_THAT(Heard(), ElementsAre("another's title", "guild", "friends"));
}

TEST_F(NetworkManagerMessagesTest, MapChangeEndsRequestsWhoseRepliesWereDropped) {
    const auto parkOne = [&] {
        EXPECT_TRUE(Protocol::FRIEND_LIST->Send(Note("friends")));
        MapLoads() = true;
        Arrive(Protocol::FRIEND_LIST);
    };
    Hear(Protocol::REQUEST_CHANGE_DUNGEONROOM, "another server");
    parkOne();
    // handled immediately; without an address, the client stays on its server
    Arrive(Protocol::REQUEST_CHANGE_DUNGEONROOM);
    EXPECT_THAT(Heard(), ElementsAre("another server"));
    EXPECT_TRUE(Protocol::REQUEST_RETURN_TOWN->Send());
    EXPECT_THAT(Heard(), ElementsAre("friends failed"));
    EXPECT_FALSE(Protocol::FRIEND_LIST->IsRequesting());
    EXPECT_EQ(Protocol::ResponseProtocolCount(), 0);

    parkOne();
    NextServer address;
    address.port = server.Port();
    EXPECT_TRUE(Net().Execute_ChangeServer(address.ToGSObject(), false));
    EXPECT_THAT(Heard(), ElementsAre("friends failed"));
}

TEST_F(NetworkManagerMessagesTest, NetworkChangeFailsTheRequestAndReconnects) {
    Device::SetNetworkReachability(Device::Reachability::MobileData);
    EXPECT_FALSE(Protocol::GUILD_MY->Send(Note("guild")));
    EXPECT_EQ(Protocol::GUILD_MY->OldestPayload(), nullptr);
    EXPECT_TRUE(Net().isReconnnecting);
    EXPECT_TRUE(UntilState(NetworkStateType::Game_Server));
}

TEST_F(NetworkManagerMessagesTest, UnknownCommandIsIgnoredExceptOnADevelopmentServer) {
    ExpectError("static field: Protocol");
    ExpectError("Unknown Protocol");
    const auto push = [&] {
        static const Protocol unknown{"2", 0, Protocol::ResOnly, Protocol::MID, true, true, false};
        server.Do([](World& world) {
            world.users.back().Send(&unknown, Reply());
            world.users.back().Send(Protocol::PUBLIC_MESSAGE, Reply());
        });
    };
    Hear(Protocol::PUBLIC_MESSAGE, "next");
    push();
    EXPECT_TRUE(Until([&] { return !Heard().empty(); }));
    EXPECT_FALSE(Net().isReconnnecting);

    Net().orvaneServerInfo.serverType = eOrvaneServerType::DEV;
    push();
    EXPECT_TRUE(UntilState(NetworkStateType::Game_Server));
}

TEST_F(NetworkManagerMessagesTest, InputIsBlockedUntilTheLastBlockingReply) {
    Protocol::REQUEST_SNS_MOTION->Send();
    EXPECT_FALSE(Masked());
    Protocol::GUILD_MY->Send();
    Protocol::FRIEND_LIST->Send();
    Arrive(Protocol::GUILD_MY);
    EXPECT_TRUE(Masked());
    Arrive(Protocol::FRIEND_LIST);
    EXPECT_FALSE(Masked());
}

} // namespace
