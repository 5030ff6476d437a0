/*
 * Directs the camera scenes for a dungeon boss's entrance and death, and for clearing a local
 * dungeon. Each boss scene runs as a coroutine, so fighters may vanish while it waits: the
 * entrance checks them again, and the death scene works with positions saved at its start. The
 * clear display waits its turn if the camera is still on a dying boss, and BossDies starts it
 * afterwards.
 */
#include "engine/Clock.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/director/BattleDisplay.h"
#include "game/hub/Channel.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "ground/core/scenes/GameScene.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/character/OwnData.h"

using enum DirectorTypes::eOrvaneCameraType;
using enum DirectorTypes::AnimCurveType;

void BattleDisplay::StartDungeonBossAppearDisplay(Ref<MonsterAI> bossAI, Action action) {
    StartRoutine(BossAppears(bossAI, std::move(action)));
}

Routine BattleDisplay::BossAppears(Ref<MonsterAI> boss, Action action) {
    CharacterManager::Instance()->SetCanControlAllCharacter(false);
    BattleFieldUI::Instance()->HideBattleFieldContainer();
    // Waits at most 3 seconds for the map. Unscaled time keeps this limit independent of slow
    // motion.
    for (float limit = 3; OwnChannel().isWaitingMapLoad && limit >= 0;) {
        limit -= Clock::UnscaledDeltaTime();
        co_yield nullptr;
    }
    // If the boss or the own character is missing after the wait, just the close-up is skipped.
    // Control, the battle UI and the action must still follow, or the players would stay frozen.
    if (boss && boss->monsterKey() != 0 && OwnCharacter()) co_yield CloseUp(boss);
    CharacterManager::Instance()->SetCanControlAllCharacter(true);
    BattleFieldUI::Instance()->ShowBattleFieldContainer();
    if (action) action();
}

static void ShowPlates(Ref<MonsterAI> boss, bool shown) {
    if (boss && boss->charUIManager) boss->charUIManager->SetState(shown);
    if (const auto own = OwnCharacter()) own->charUIManager->SetState(shown);
}

Routine BattleDisplay::CloseUp(Ref<MonsterAI> boss) {
    if (const auto bar = BattleFieldUI::Instance()->monsterHealthUI)
        bar->TurnOnHpBarMonster(eHPBarType::DUNGEON_BOSS, boss);
    ShowPlates(boss, false);
    co_yield nullptr;

    const auto [zoom, stepTime] = appearCameraEffect;
    if (boss)
        bd_CameraTransform.Play(&boss->Object(), zoom, LOGARITHMIC, LINEAR, stepTime,
                                {0, boss->monsterHealth->actualCenterHeight});
    // A stepTime of 1 second makes this wait 2.1 seconds. It ends early if the boss disappears,
    // and the camera is reset either way.
    for (float t = 0; boss && t < stepTime * 2 + 0.1f; t += Clock::DeltaTime()) co_yield nullptr;
    bd_CameraTransform.Reset();
    mainCam.Reset();
    ShowPlates(boss, true);
}

void BattleDisplay::StartDungeonBossDeathDisplay(int attackerID, int victimID, float durationTime) {
    // If a fighter is missing, uses the position from the line above.
    const auto placeOf = [](const auto& fighter, Vector3 otherwise) {
        return fighter ? fighter->Object().Position() : otherwise;
    };
    // Each position is the fallback for the next, so the order matters: camera, own character,
    // victim, attacker.
    const Vector3 own = placeOf(OwnCharacter(), mainCam.camera->Object().Position());
    const Vector3 victim = placeOf(MonsterSpawnManager::Instance()->GetMonsterAI(victimID), own);
    const Vector3 attacker = placeOf(CharacterManager::Instance()->GetPlayerCharacterInit(attackerID), victim);
    StartRoutine(BossDies(attacker, victim, own, durationTime));
}

Routine BattleDisplay::BossDies(Vector3 attacker, Vector3 victim, Vector3 own, float durationTime) {
    // A count, not a flag, so overlapping effects don't end each other. The matching decrement
    // comes at the end of this routine.
    SetIsDoingCameraEffect(isDoingCameraEffect() + 1);
    mainCam.Set_ZAxis(-4);
    bd_ControlTimeScale.delayTime = 0.2f;
    // The callback restores normal speed when the slow motion is over.
    bd_ControlTimeScale.Play(LOGARITHMIC, durationTime, 0.3f, [] { Clock::SetScale(1); });
    bd_CameraMove.Play(LOGARITHMIC, durationTime, victim, attacker);
    bd_CameraZoom.Play(MAIN, LOGARITHMIC, durationTime, 1.6f);
    co_yield Yield{Yield::Until::Seconds, durationTime};

    bd_CameraMove.Play(LOGARITHMIC, durationTime, own, victim);
    bd_CameraZoom.Play(MAIN, LOGARITHMIC, durationTime);
    co_yield Yield{Yield::Until::Seconds, durationTime};

    // Must come before the postponed clear display starts. That checks the camera's z, and would
    // postpone itself again if it still differed from the default.
    mainCam.Reset();
    SetIsDoingCameraEffect(isDoingCameraEffect() - 1);
    if (localDungeonZoom && GameSceneManager::Instance()->CurScene() == GameScene::LocalDungeon)
        StartLocalDungeonClearDisplay(localDungeonZoom->time, localDungeonZoom->action);
}

void BattleDisplay::StartLocalDungeonClearDisplay(float durationTime, Action action) {
    // Safe for the call from BossDies too, because the action was passed by value and is already a
    // copy.
    localDungeonZoom.reset();
    // the camera is still showing a boss's death
    if (mainCam.camera->Object().Position().z != mainCam.default_Position.z) {
        localDungeonZoom = {durationTime, std::move(action)};
        return;
    }
    // Control stays off when the zoom ends, until FinishLocalDungeonClearDisplay gives it back.
    CharacterManager::Instance()->SetCanControlAllCharacter(false);
    bd_CameraZoom.Play(MAIN, LOGARITHMIC, durationTime, 1.4f, std::move(action));
}

void BattleDisplay::FinishLocalDungeonClearDisplay() {
    CharacterManager::Instance()->SetCanControlAllCharacter(true);
    bd_CameraMove.Reset();
    bd_CameraZoom.Reset();
}
