#include "sample/server/field/Veteran.h"
#include "tests/features/dungeon/party/DungeonTest.h"
#include "tests/support/ground/LoggedErrors.h"
#include "user/records/DCharSimpleInfo.h"

namespace {

/// Whatever happens to the connection, and whatever the server sends, the player must get back to the field.
class RunTroubleTest : public PartyDungeonTest {
protected:
    void GoTo(State state) {
        GoInto(14001);
        if (state == State::WAITING_ROOM) return;
        Tap("Start");
        UntilState(State::STAGE_PLAYING);
        Wait(2);
        if (state == State::STAGE_PLAYING) return;
        ClearStage();
        UntilState(State::STAGE_COMPLETE);
    }
    void ExpectNothingHangs() {
        EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
        EXPECT_FALSE(Hub().channelInfo.isWaitingMapLoad);
        EXPECT_FALSE(Sees("Loading"));
        EXPECT_FALSE(Masked());
    }
};

class LostRunTest : public RunTroubleTest, public testing::WithParamInterface<int> {};

TEST_P(LostRunTest, LostConnectionLeadsToTheTitleAndBack) {
    Join(Veteran());
    const int cid = Own().CID;
    GoTo(State{GetParam()});
    Net().Execute_RestartApp(eNetworkConnectType::RECONNECT);
    ASSERT_TRUE(UntilScene(GameScene::Login));
    ExpectNothingHangs();
    Tap("OK"); // closes the message with the reason
    SignIn();
    Hub().SendJoinGameMap(Listed(cid));
    UntilPlaying(101);
    GoInto(14001); // nothing is left of the old run
}
INSTANTIATE_TEST_SUITE_P(At, LostRunTest,
                         testing::Values(int(GameScene_PlayDungeon::eDungeonState::WAITING_ROOM),
                                         int(GameScene_PlayDungeon::eDungeonState::STAGE_PLAYING),
                                         int(GameScene_PlayDungeon::eDungeonState::STAGE_COMPLETE)));

TEST_F(RunTroubleTest, UnreadableMessageReturnsToTheField) {
    ExpectError("a party dungeon's message");
    Join(Veteran());
    const std::string text = "?";
    const std::pair<State, std::pair<const Protocol*, Record>> cases[] = {
        {State::WAITING_ROOM, {Protocol::RESULT_DUNGEONMAP_ALL_CHARINFO, Keys({{"7", 203}, {"8", text}})}},
        {State::WAITING_ROOM, {Protocol::RESULT_DUNGEON_LOAD, Keys({{"z", text}})}},
        {State::STAGE_PLAYING, {Protocol::RESULT_DUNGEONROOM_CHANGESTAGE, Keys({{"1", text}})}},
        {State::STAGE_PLAYING, {Protocol::RESULT_DUNGEONROOM_ENDSTAGE, Keys({{"2", text}})}},
    };
    for (const auto& [state, message] : cases) {
        SCOPED_TRACE(std::string(message.first->Key));
        Own().SetMultiDungeonTicket(3);
        GoTo(state);
        Push(message.first, message.second);
        UntilPlaying(101);
        ExpectNothingHangs();
    }

    GoTo(State::STAGE_PLAYING);
    Push(Protocol::RESULT_DUNGEONROOM_CHANGESTAGE, Keys({{"1", 999}})); // a stage that isn't in the tables
    Push(Protocol::RESULT_DUNGEON_LOAD, Keys({}));
    UntilPlaying(101);
    ExpectNothingHangs();
}

TEST_F(RunTroubleTest, UnreadableRoomReturnsToTheField) {
    ExpectError("a party dungeon's message");
    Join(Veteran());
    bool wasInside = false; // whether the player was in the dungeon, even if only for part of a frame
    GameSceneManager::Instance()->OnEndSceneChange.Add(
        nullptr, [&](auto scene) { wasInside |= scene == GameScene::MultiDungeon; });
    Push(Protocol::RESULT_DUNGEONMAP_ALL_CHARINFO,
         Keys({{"7", 203}, {"8", std::string("?")}})); // the list of members can't be read
    ASSERT_TRUE(Until([&] { return wasInside; }));
    UntilPlaying(101);
    ExpectNothingHangs();
}

TEST_F(RunTroubleTest, ExitWithoutATargetMapReconnects) {
    ExpectError("");
    Join(Veteran());
    GoTo(State::STAGE_PLAYING);
    ChangeAnswer(Protocol::REQUEST_OUT_MULTI_DUNGEON, [](auto&, auto&, GSObject& reply) { reply.PutInt("3", 0); });
    Tap("m_dungeonExitBtn");
    Tap("OK");
    UntilPlaying(101);
    ExpectNothingHangs();
}

} // namespace
