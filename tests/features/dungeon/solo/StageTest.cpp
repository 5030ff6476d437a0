#include "engine/Engine.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/monster/MonsterSpawnManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "tests/features/dungeon/solo/SoloTest.h"

using enum eLocalGameType;

TEST_F(SoloTest, StageCanBeClearedAndLeft) {
    Join(Veteran());
    const int gold = Own().Gold(), map = Own().MapIndex;
    Enter(4001, ELLY_DUNGEON);
    Wait(5);
    Picture("solo-stage");
    EXPECT_TRUE(Within(60, [] { return Scene().isDungeonFinished; }));
    EXPECT_TRUE(Scene().isCleared);
    WaitFor("Stage cleared!");
    Wait(1);
    Picture("solo-result");
    EXPECT_GE(Own().Gold(), gold + 500);
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    Picture("solo-result-upright");
    const auto result = OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_EVENT_DUNGEON_RESULT);
    for (const char* fireworks : {"Left", "Right"}) {
        const float x = result->Object().Find(std::string("Panel/TitleBand/cheer/") + fireworks)->Position().x;
        EXPECT_LT(std::abs(x) / Kit2dCamera::OfUI()->ScreenExtents().width, 0.4) << "half of them are out of sight";
    }
    Tap("Leave");
    UntilPlaying(map);
}

TEST_F(SoloTest, StagePausesWhileThePhoneSleeps) {
    Join(Veteran());
    constexpr int tillTheTimeIsUp = 4001; // a stage that is won by surviving until the time is up
    Enter(tillTheTimeIsUp, ELLY_DUNGEON);
    Wait(4);
    Frame(120);
    Wait(1);
    EXPECT_FALSE(Scene().isDungeonFinished);

    Engine::SetPaused(true); // a minimised window still runs frames
    for (int i = 0; i < 400; i++) Step(0.1);
    Engine::SetPaused(false);
    Wait(1);
    EXPECT_FALSE(Scene().isDungeonFinished);
}

TEST_F(SoloTest, StageWithoutATimeLimitDoesNotEndByTheClock) {
    Join({.level = 30, .more = [](::User&, OwnedCharacter& hero) { hero.potions = 0; }});
    const std::pair<int, eLocalGameType> stages[] = {{4001, ELLY_DUNGEON}, {10001, INFINITE_TOWER}}; // to survive, to win
    for (const auto& [floor, type] : stages) {
        SCOPED_TRACE(floor);
        int& limit = const_cast<InfiniteTowerData&>(Stage(floor)).floor_settime;
        const int before = std::exchange(limit, 0);
        Enter(floor, type);
        Wait(5);
        Picture("solo-stage-without-a-clock-" + std::to_string(floor));
        EXPECT_FALSE(Scene().isDungeonFinished);
        limit = before;
        Scene().EndStage(false);
        Wait(8); // until the result is shown
    }
}

TEST_F(SoloTest, SuggestedAttackIsEnoughToAutoPlayHardTraining) {
    constexpr int hardTraining = 3003;
    Join({.job = 4, .level = 45, .items = {{1624, 1, ITEM_POS::WEAPON}, {2012, 1, ITEM_POS::ARMOR}},
          .more = [](::User& user, OwnedCharacter& made) {
              made.potions = 10;
              uint8_t position = 0;
              for (const int kind : {9001, 9003, 9011}) {
                  OwnedPet& pet = Belongings::Of(user).GivePet(user.world, kind);
                  pet.cid = made.cid;
                  pet.position = ++position;
                  pet.exp = 1800;
              }
          }});
    Enter(hardTraining, EXP_DUNGEON);
    EXPECT_TRUE(Within(95, [] { return Scene().isDungeonFinished; }));
    EXPECT_TRUE(Scene().isCleared);
}

TEST_F(SoloTest, WizardStartsEachStageWithFullMana) {
    Join({.job = 3, .level = 45});
    PlayerHealth& health = *Me().playerHealth;
    const std::pair<int, eLocalGameType> stages[] = {
        {3001, EXP_DUNGEON}, {3001, EXP_DUNGEON}, {10001, INFINITE_TOWER}, {10001, INFINITE_TOWER}};
    for (const auto& [floor, type] : stages) {
        health.SetMP(1);
        Enter(floor, type);
        EXPECT_TRUE(Within(6, [&] { return health.MP() == health.MaxMP(); })) << floor << ": " << health.MP();
        Scene().EndStage(false);
        Wait(8); // until the result is shown
    }
}
