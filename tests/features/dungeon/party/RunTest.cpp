#include "features/dungeon/party/DungeonWaitingRoomUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hud/NotificationUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "sample/server/Packed.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/field/fight/Monsters.h"
#include "tests/features/dungeon/party/DungeonTest.h"
#include "tests/support/Pad.h"
#include "user/account/AccountDataManager.h"

void PartyDungeonTest::ClearStage() {
    // Attacks each monster from next to it.
    std::map<int, int> places;
    OnServer([&](::User& user) {
        for (const auto& [key, monster] : Monsters::Of(Room::Of(user)).all) places[key] = monster.x;
    });
    for (const int key : MonsterSpawnManager::Instance()->GetMonsterKeyList())
        for (int blows = 0; blows < 60; blows++)
            Protocol::REQUEST_ATTACK_FIELD_MONSTER->Send(
                Keys({{"1", uint8_t{0}}, {"2", 172}, {"3", std::vector{key}}, {"4", Packed(places[key], -800, true)},
                      {"6", uint8_t{1}}, {"7", std::vector<int>()}}));
    Settle();
    Wait(0.5);
}

namespace {

using DungeonRunTest = PartyDungeonTest;

TEST_F(DungeonRunTest, SoloPlayerClearsThreeStagesAndReturnsToTheRoom) {
    Join(Veteran());
    const int gold = Own().Gold(), tickets = Own().MultiDungeonTicket();
    GoInto(14001);
    Picture("dungeon-room");
    Tap("Start");
    for (const int map : {203, 204, 205}) {
        UntilState(State::STAGE_PLAYING);
        EXPECT_EQ(GameSettingsManager::Instance()->CurCurMapData()->MapIndex, map);
        Wait(3);
        EXPECT_TRUE(Me().playerAI->IsIdle()) << "auto play is off";
        if (map == 203) {
            NotificationUI::OfField()->ShowSystemMessageNotify("The festival begins at noon.");
            WaitFor("festival"); // the room's notice must not block others after it was hidden
        }
        Picture("dungeon-stage-" + std::to_string(map));
        ClearStage();
        if (map == 205) break;
        UntilState(State::STAGE_COMPLETE);
        Wait(0.5);
        Picture("dungeon-way-on-" + std::to_string(map));
        Tap("notificationBox");
        WaitUntilGone("The way on is open!");
    }
    UntilState(State::SHOWING_RESULT);
    WaitFor("Dungeon cleared!");
    Wait(1);
    Picture("dungeon-ranking");
    WaitFor("Pick a card!");
    Wait(2.5);
    Picture("dungeon-cards");
    Tap("RewardCard");
    WaitFor("Back to the room");
    Picture("dungeon-card-open");
    EXPECT_GT(Own().Gold(), gold);
    EXPECT_EQ(Own().MultiDungeonTicket(), tickets - 1);
    Tap("Back to the room");
    UntilState(State::WAITING_ROOM);
    Wait(1);
    EXPECT_TRUE(Sees("Start"));
    Tap("CloseButton");
    Tap("OK");
    UntilPlaying(101);
}

TEST_F(DungeonRunTest, AutoPlayEntersThePortalAndContinuesFighting) {
    Join(Veteran());
    GoInto(14001);
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    Wait(3);
    Tap("AUTO");
    Wait(0.5);
    ClearStage();
    UntilState(State::LOADING_START);
    UntilState(State::STAGE_PLAYING);
    Wait(3);
    EXPECT_FALSE(Me().playerAI->IsIdle());
}

TEST_F(DungeonRunTest, MonsterApproachesAPlayerWhoShootsFromAfar) {
    Join({.job = 4, .level = 10});
    GoInto(14001);
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    PushPad(*this, {40, 0}, 0.7);
    Wait(1);
    OnServer([](::User& user) {
        auto& [key, slime] = *Monsters::Of(Room::Of(user)).all.begin();
        ASSERT_GT(slime.left - PlayedBy(user).x, slime.Ai().normal_attack_range) << "he is just outside its area";
        Monsters::Of(Room::Of(user)).Engage(slime, PlayedBy(user).cid, 0);
    });
    Wait(12);
    OnServer([](::User& user) { EXPECT_LT(PlayedBy(user).hp, PlayedBy(user).MaxHp()); });
}

TEST_F(DungeonRunTest, EventDungeonLeavesTheDailyBonusUnused) {
    Join(Veteran());
    const int bonuses = AccountDataManager::Instance()->BonusCount();
    EXPECT_GT(bonuses, 0);
    GoInto(14201);
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    Wait(3); // until the monsters have appeared
    ClearStage();
    UntilState(State::SHOWING_RESULT);
    Wait(5); // until the ranking has been shown
    WaitFor("Pick a card!");
    Wait(1);
    EXPECT_FALSE(Sees("With today's bonus!"));
    EXPECT_EQ(AccountDataManager::Instance()->BonusCount(), bonuses);
}

TEST_F(DungeonRunTest, PortraitShowsNextStageAndCardsAtFullSize) {
    Join(Veteran());
    GoInto(14001);
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    for (const int map : {203, 204, 205}) {
        UntilState(State::STAGE_PLAYING);
        Wait(3); // until the monsters have appeared
        ClearStage();
        if (map == 205) break;
        UntilState(State::STAGE_COMPLETE);
        Wait(0.5);
        if (map == 203) {
            Tap("PartyTab");
            Wait(0.2);
            Picture("dungeon-way-on-upright");
        }
        Scene().Request_MoveToNextStage();
    }
    UntilState(State::SHOWING_RESULT);
    WaitFor("Dungeon cleared!");
    Wait(1);
    Picture("dungeon-ranking-upright");
    WaitFor("Pick a card!");
    Wait(2.5);
    Tap("RewardCard");
    WaitFor("Back to the room");
    Picture("dungeon-cards-upright");
}

TEST_F(DungeonRunTest, AutoPlayClearsAllStages) {
    Join(Veteran());
    GoInto(14001);
    Tap("Auto play: off");
    Tap("Start");
    for (const int map : {203, 204, 205}) {
        for (int waited = 0; waited < 240 && GameSettingsManager::Instance()->CurCurMapData()->MapIndex != map;
             waited++)
            Wait(0.5);
        ASSERT_EQ(GameSettingsManager::Instance()->CurCurMapData()->MapIndex, map);
    }
    UntilState(State::SHOWING_RESULT, 120);
}

TEST_F(DungeonRunTest, FallenPlayerCanReviveForDiamondsOrLeave) {
    Join(Veteran());
    GoInto(14001);
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    const auto fall = [this] {
        OnServer([](::User& user) { PlayedBy(user).hp = 0; });
        Me().playerHealth->StartPlayDeath();
        Wait(4);
    };
    fall();
    Picture("dungeon-fallen");
    const int dia = AccountDataManager::Instance()->Dia();
    Tap("ImmediatelyReBirthButton");
    Tap("OK");
    Wait(1);
    EXPECT_FALSE(Me().CharacterState().isDying);
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), dia - 20);

    ClearStage();
    UntilState(State::STAGE_COMPLETE);
    fall();
    Scene().Request_MoveToNextStage(); // as if another member of the party had done this
    UntilState(State::LOADING_START);
    UntilState(State::STAGE_PLAYING);
    Wait(1);
    EXPECT_FALSE(Me().CharacterState().isDying || Sees("You have fallen"));
    fall();
    Tap("VillageReBirthButton");
    Tap("OK");
    UntilPlaying(101);
    EXPECT_FALSE(Me().CharacterState().isDying);
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
}

TEST_F(DungeonRunTest, RefusedExitCanBeTriedAgain) {
    Join(Veteran());
    GoInto(14001);
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    Wait(3);
    ChangeAnswer(Protocol::REQUEST_OUT_MULTI_DUNGEON, [](auto&&...) { throw Refused{ResultCode::IMPOSSIBLE}; });
    Tap("m_dungeonExitBtn");
    Tap("OK");
    Wait(1);
    EXPECT_EQ(Scene().curState(), State::STAGE_PLAYING);
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
    Tap("OK"); // closes the message with the reason
    EXPECT_EQ(WhyNot("m_dungeonExitBtn"), "");
    Tap("m_dungeonExitBtn");
    Tap("OK");
    UntilPlaying(101); // after a second refusal, the player leaves without the server's permission
}

} // namespace
