#pragma once
#include "engine/Routine.h"
#include "engine/Signal.h"
#include "game/hub/GameScene_Base.h"
#include "ground/data/tables/dungeons/eLocalGameType.h"

class PlayerHealth;
struct InfiniteTowerData;

/// Plays the solo dungeons, a stage at a time: the countdown, the monsters and the clock, until it is cleared or lost.
class GameScene_PlayLocal : public GameScene_Base {
public:
    static Ref<GameScene_PlayLocal> Current(); // absent in any other scene

    struct PlayLocalData {
        eLocalGameType localGameType{};
        const InfiniteTowerData* stageData = nullptr; // null before the first stage
        int floorSeq() const;
        float floorTime() const; // in seconds
    } sceneData;

    bool waitingStart = false;      // the tower's start is unanswered
    bool isDungeonFinished = false; // from the end of a stage to the start of the next
    bool isCleared = false;
    Signal<int> onElapsedTimeChanged; // the stage's whole seconds

    void StartStage(const InfiniteTowerData& stageData, eLocalGameType type, int acceptCode); // below 0: as before
    void SetStageAcceptCode(int code) { acceptCode = code; }
    void EndStage(bool clearResult);
    void ClearStage();      // stops its clock, and hides the way out
    void ShowResultAgain(); // where what was chosen there couldn't be done
    void ExitScene();
    void Leave() override { ExitScene(); }
    bool AskToLeave() override; // not at its end, which shows the way out itself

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
