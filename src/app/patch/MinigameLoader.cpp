/*
 * Runs a small game while the client downloads its data. Start builds it over several frames, and
 * ends it at once if the data check scene is already leaving. After that OnLateFrame counts down
 * the time and keeps just the stages near the camera loaded, while events from the player and the
 * stars drive the rounds. Stages come and go, but the set of collected stars of each one stays
 * until the next restart. Destroying the loader, by the player's choice or an app restart, gives
 * the screen back to the intro.
 */
#include "app/patch/MinigameLoader.h"

#include "app/patch/datacheck/GameScene_DataCheck.h"
#include "app/patch/minigame/MinigameObjects.h"
#include "app/patch/minigame/MinigamePlayer.h"
#include "app/patch/minigame/NewCameraController.h"
#include "app/patch/minigame/physics/MapGeometryLineComp.h"
#include "app/title/intro/IntroUI.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Resources.h"
#include "engine/Template.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/saved/PlayerPrefsManager.h"

#include <algorithm>

using namespace MinigameEvent;

static constexpr float StageSize = 32;
static constexpr Rect Field{0, -320, 32, 320};
static constexpr Vector3 startPos{2.5f, -315.9f, -5}, cameraOffset{0, 1, 0};

// Set once Start has passed its checks, so a loader that gave up early is never found here.
static PerRun<Ref<MinigameLoader>> inst;

// Takes the boxes straight from the loaded template. The lines themselves are never placed in the
// scene.
static std::shared_ptr<MapPhsysics::PhysSystem> PhysicsOf(const SceneObject& lines) {
    std::vector<MapPhsysics::AABB> boxes;
    for (const auto& each : lines.GetAllInChildren<MapGeometryLineComp>(true))
        boxes.push_back(each->GetLine().GenAABB());
    const auto world = std::make_shared<MapPhsysics::PhysSystem>();
    world->SetAABBs(std::move(boxes));
    return world;
}

// Beginning and end.

void MinigameLoader::OnStart() { StartRoutine(Start()); }

// Each co_yield lets a frame pass, so that loading doesn't hold up the screen in one piece. The
// scene is looked up after the first pause, because it may have changed meanwhile.
Routine MinigameLoader::Start() {
    const auto lines = Resources::Load<SceneObject>("Minigame/Lines");
    if (lines) co_yield nullptr;
    const auto scenes = GameSceneManager::Instance();
    const auto scene = As<GameScene_DataCheck>(scenes->GameScene_Base);
    // if the scene is changing, the download is already complete
    if (!lines || !scene || scenes->SceneChanging) co_return Destroy(&Object());

    *inst = this;
    *IsPlayingMinigame = true;
    // Kept for OnDestroy, which has to undo the two changes below.
    introUI = scene->sceneUI;
    introUI->SetActivedBackground(false);
    introUI->SetActiveMinigameUI(true);
    NetworkManager::Instance()->OnEndOfDownloadResourcesForMiniGame.Add(this, &MinigameLoader::OnLoadFinished);
    const auto camera = Instantiate(Resources::Load<Kit2dCamera>("Minigame/Camera"), &Object());
    cameraController = camera->Object().Add<NewCameraController>();
    cameraController->Init(camera);
    co_yield nullptr;

    ScreenWrapper::Init();
    const auto world = PhysicsOf(*lines);
    co_yield nullptr;

    characterController = Minigame::CreatePlayer(&Object(), startPos, world);
    audioSource = characterController->Object().Add<AudioSource>();
    // The camera has to stand at the player before loadComplete is set, because its position
    // decides which stages are loaded first.
    cameraController->SetFollowingTarget(&characterController->Object(), cameraOffset);
    cameraController->SetBoundary(Field);
    cameraController->MoveToFollowingTarget();
    // Restart uses the player and the camera, so the listeners are added after both exist.
    OnPlayerEatStar.AddListener(this, &MinigameLoader::AddScore);
    MinigameEvent::OnPlayerInput.AddListener(this, &MinigameLoader::OnPlayerInput);
    // The sound may arrive after the first star is eaten; AddScore therefore checks for the clip.
    Resources::LoadAsync<AudioClip>("Minigame/[SYSTEM] Gacha_Result", this,
                                    [this](std::shared_ptr<AudioClip> clip) { audioSource->clip = clip; });
    Resources::LoadAsync<MinigameBG>("Minigame/MiniGameBG", this, [this](Ref<MinigameBG> background) {
        if (background) Instantiate(background, &Object())->Init(cameraController, Field);
    });
    Resources::ReleaseUnused();
    // Until here OnLateFrame does nothing, as it would find no camera controller.
    loadComplete = true;
}

// The end of the download doesn't interrupt a round. It offers a button, and the player decides
// when to leave.
void MinigameLoader::OnLoadFinished() { introUI->ShowGoToLobbyButton(); }

void MinigameLoader::DestoryLoader() {
    if (*inst) DestroyNow(&(*inst)->Object());
    *IsPlayingMinigame = false;
}

// Registered when the client starts, so a restart of the app also ends a running minigame.
static const bool endsWithTheRun = OnClientStart.Add(
    [](NetworkManager& network) { network.OnRestartApp.Add(nullptr, MinigameLoader::DestoryLoader); });

void MinigameLoader::OnDestroy() {
    // A loader that gave up in Start has changed nothing, so there is nothing to restore.
    if (inst->Get() != this) return;
    *inst = nullptr;
    *IsPlayingMinigame = false;
    if (!introUI) return;
    introUI->SetActivedBackground(true);
    introUI->SetActiveMinigameUI(false);
}

// A round.

void MinigameLoader::OnPlayerInput(ActionType action, InputType) {
    if (action == ActionType::StartGame) BeginRound();
    if (action == ActionType::RestartGame) Restart();
    if (action != ActionType::GoToLobby) return;
    // The best score is saved first, since it is a member and the next call destroys this loader.
    // What follows that call uses no members.
    PlayerPrefsManager::SetMinigameScore(maxScore);
    DestoryLoader();
    Resources::ReleaseUnused();
    NetworkManager::Instance()->SetNetState(NetworkStateType::Lobby);
}

void MinigameLoader::BeginRound() {
    isPlayingGame = true;
    // Time is sent in hundredths of a second: 12.5 becomes 1250.
    OnRemainTimeChanged.Invoke(static_cast<int>(curTime * 100));
    OnScoreRefreshed.Invoke(curScore, maxScore);
}

void MinigameLoader::EndRound() {
    isPlayingGame = false;
    OnMinigameEnd.Invoke(curScore, maxScore);
}

// Score and time are reset before BeginRound, which announces both. The stages are unloaded even
// if they are on the screen; the next OnLateFrame requests them again, with all their stars.
void MinigameLoader::Restart() {
    curScore = 0;
    curTime = GameTime;
    characterController->ResetController();
    characterController->Object().SetPosition(startPos);
    cameraController->MoveToFollowingTarget();
    BeginRound();
    for (Stage& each : stages) {
        Unload(each);
        each.collected.clear(); // all stars are back in each round
    }
    Resources::ReleaseUnused();
}

void MinigameLoader::AddScore(int stage, int id, int score) {
    // Each star counts once per round: inserting an id that is already in the set changes nothing,
    // and the score stays.
    if (!stages.at(stage).collected.insert(id).second) return;
    curScore += score;
    maxScore = std::max(maxScore, curScore);
    if (audioSource->clip && !audioSource->IsPlaying()) audioSource->Play();
    OnScoreRefreshed.Invoke(curScore, maxScore);
    if (isPlayingGame && curScore == StarCount) EndRound();
}

void MinigameLoader::OnLateFrame() {
    if (!loadComplete) return;
    if (isPlayingGame) {
        // Stopping at exactly 0 is what makes the comparison below reliable.
        curTime = std::max(0.f, curTime - Clock::DeltaTime());
        OnRemainTimeChanged.Invoke(static_cast<int>(curTime * 100));
        if (curTime == 0) EndRound();
    }
    StreamStages();
}

// Only the stages on the screen are loaded.

void MinigameLoader::StreamStages() {
    const auto stageAt = [](float y) {
        // Stage 0 begins at -320, so a height of -250 gives 70 / 32 and stage 2. Heights outside
        // the field give the first or the last stage.
        return std::clamp(static_cast<int>(std::floor((y - Field.y) / StageSize)), 0, StageCount - 1);
    };
    // Half the view and a little more, so a stage is requested just before it comes into sight.
    // With the camera at -280 and a reach of 20, the heights -300 and -260 select stages 0 and 1.
    const float y = cameraController->Object().Position().y, reach = cameraController->Extent().height / 2 + 0.5f;
    for (int index = 0; index < StageCount; index++) {
        if (index < stageAt(y - reach) || index > stageAt(y + reach)) Unload(stages[index]);
        else if (!stages[index].request) StageMapLoadAsync(index);
    }
}

void MinigameLoader::Unload(Stage& each) {
    DestroyNow(each.object);
    // 0 means that the stage isn't wanted. It makes a load still on its way come to nothing, and
    // lets StreamStages request the stage again.
    each.request = 0;
}

void MinigameLoader::StageMapLoadAsync(int index) {
    // Each request has its own number. If request 7 is unloaded and the stage is requested again
    // as 8, the late answer to 7 no longer matches and is dropped, so a stage is never placed
    // twice.
    const int request = stages[index].request = ++requests;
    Resources::LoadAsync<SceneObject>(Format("Minigame/Stage_{0}", index + 1), this, [=, this](Ref<SceneObject> made) {
        Stage& stage = stages[index];
        // After a failed load the request number stays, so the stage isn't tried again until it
        // has left the screen or the round restarts.
        if (!made || stage.request != request) return;
        stage.object = Instantiate(made, {0, Field.y + index * StageSize, 0}, {}, &Object());
        // Stars are numbered in the order of the template, so a star gets the same id each time
        // its stage is loaded, and those already collected can be hidden.
        int id = 0;
        for (const auto& star : stage.object->GetAllInChildren<MinigameStar>()) {
            star->stage = index;
            star->childID = id++;
            if (stage.collected.contains(star->childID)) star->Object().SetActive(false);
        }
    });
}
