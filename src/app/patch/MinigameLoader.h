#pragma once
#include "app/patch/minigame/MinigameEvent.h"
#include "engine/SceneObject.h"

#include <array>
#include <set>

class AudioSource;
class IntroUI;
class NewCameraController;
class NewCharacterController;

/// The minigame for the time while data is being downloaded: climb ten stages and collect their stars before the time
/// runs out. Everything it creates is below its object, and is destroyed with it.
class MinigameLoader : public Component {
public:
    static constexpr float GameTime = 600; // seconds
    static constexpr int StarCount = 80, StageCount = 10;

    static inline PerRun<bool> IsPlayingMinigame;
    static void DestoryLoader();

    void OnPlayerInput(MinigameEvent::ActionType action, MinigameEvent::InputType input);
    void AddScore(int stage, int id, int score);
    void OnLoadFinished();

    void OnStart() override;
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    struct Stage {
        Ref<SceneObject> object;
        int request = 0;         // id of the current load; 0 if none is needed
        std::set<int> collected; // stars, by their index in the stage
    };

    Routine Start();
    void StreamStages();
    void StageMapLoadAsync(int index);
    void Unload(Stage& each);
    void Restart();
    void BeginRound();
    void EndRound();

    Ref<IntroUI> introUI;
    Ref<NewCharacterController> characterController;
    Ref<NewCameraController> cameraController;
    Ref<AudioSource> audioSource; // plays the star sound
    std::array<Stage, StageCount> stages;
    int requests = 0, curScore = 0, maxScore = 0;
    float curTime = GameTime;
    bool isPlayingGame = false, loadComplete = false;
};
