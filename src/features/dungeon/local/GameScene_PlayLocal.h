#pragma once
#include "engine/Routine.h"
#include "engine/Signal.h"
#include "game/hub/GameScene_Base.h"
#include "ground/data/tables/dungeons/eLocalGameType.h"

class PlayerHealth;
struct InfiniteTowerData;

/// Runs a solo dungeon stage by stage: the countdown, the monsters and the clock, until the stage is cleared or lost.
class GameScene_PlayLocal : public GameScene_Base {
public:
    static Ref<GameScene_PlayLocal> Current(); // null in other scenes

    struct PlayLocalData {
        eLocalGameType localGameType{};
        const InfiniteTowerData* stageData = nullptr; // null before the first stage
        int floorSeq() const;
        float floorTime() const; // in seconds
    } sceneData;

    bool waitingStart = false;      // the server hasn't replied to the tower's start yet
    bool isDungeonFinished = false; // true from the end of a stage to the start of the next
    bool isCleared = false;
    Signal<int> onElapsedTimeChanged; // whole seconds since the start of the stage

    // a negative acceptCode keeps the previous accept code
    void StartStage(const InfiniteTowerData& stageData, eLocalGameType type, int acceptCode);
    void SetStageAcceptCode(int code) { acceptCode = code; }
    void EndStage(bool clearResult);
    void ClearStage();      // stops the stage's clock and hides the leave button
    void ShowResultAgain(); // called if the choice that the player made in the result window has failed
    void ExitScene();
    void Leave() override { ExitScene(); }
    bool AskToLeave() override; // does nothing after the end of a stage, since the result has its own leave button

    void ApplyDamage(CheckHitData& data) override;
    int GetPotionLimit() override;
    bool AllowPotionRecharge() override { return false; }
    UsablePotionCountUI PotionDisplay() const override;
    int TowerFloor() const override;
    bool IsStageAwaited() const override { return waitingStart; }
    bool IsStageOver() const override { return isDungeonFinished; }
    void OnWake() override;
    void OnDestroy() override;

private:
    void Listen();
    void StopListening();
    void OnCompleteStageLoad();
    void SpawnMonster(int delaySeconds);
    Routine Timer(float delayTime);
    void CheckCondition();
    void StartDungeonResultProcess(bool counted);
    void OpenResult();
    void ShowResult();
    void OnBattleEnd();

    int acceptCode = 0;
    float playTime = 0;
    Routine timerRoutine;
    Ref<PlayerHealth> playerHealth;
    Ref<SceneObject> tempObjectForCameraFocus;
};
