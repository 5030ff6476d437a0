#include "engine/Resources.h"
#include "engine/bundles/LoadRequest.h"
#include "engine/draw/DrawStats.h"
#include "game/character/player/CharacterManager.h"
#include "game/director/BattleDisplay.h"
#include "game/hub/Channel.h"
#include "game/hub/FightResults.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/npc/NPCManager.h"
#include "game/pets/PetManager.h"
#include "game/travel/MapEventManager.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/sound/SoundData.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/house/UserHouseData.h"

using Stage = OrvaneOnline_StageBatcher;

/// A part of the loading bar: the handlers of an event, a list of tasks, or a build that reports its progress a fixed
/// number of times.
struct GameSettingsManager::Step {
    using Build = std::function<Routine(Stage::Progress)>;
    Step(const Phase& phase) : phase(&phase) {}
    Step(std::vector<Task> fixed) : tasks(std::move(fixed)), length(tasks.size()) {}
    Step(int reports, Build build) : build(std::move(build)), length(reports) {}

    const Phase* phase = nullptr;
    std::vector<Task> tasks;
    Build build;
    float length = 0;
};

namespace {

Ref<MapLoadingScreen> Page() { return GameSceneManager::Instance()->mapLoadingPageScreen; }

// Runs a task of the map change. Even if it fails, the player must get past the loading screen.
void Attempt(const std::function<void()>& task) {
    try {
        task();
    } catch (...) {
        PlatformLog::CurrentException("map change");
    }
}

Routine Guarded(Routine routine) {
    while (routine) {
        bool goesOn = false;
        Attempt([&] { goesOn = routine.Step(); });
        if (!goesOn) break;
        co_yield routine.Current();
    }
}

/// Waits until the pictures near the hero are loaded. Otherwise the landscape would appear after the hero.
Routine PicturesInSight() {
    constexpr int mostFrames = 120; // a broken picture never loads
    if (Page()) Page()->LetThrough(true);
    for (int frame = 0; frame < 2 || (frame < mostFrames && drawStats.texturesToCome > 0); frame++) co_yield nullptr;
    if (Page()) Page()->LetThrough(false);
}

Routine BuildField(Ref<Stage> stage, MAPDATA map, Stage::Progress progress) {
    const std::vector<LoadRequest> people = NPCManager::ReadModels(map); // loads while the stage is being built
    co_yield stage->asyncCreateStageMap(map, progress);
    for (const LoadRequest& each : people) co_yield each;
}

} // namespace

std::vector<GameSettingsManager::Task> GameSettingsManager::Phase::Tasks() const {
    std::vector<Task> tasks;
    for (size_t i = 0; handlers && i < handlers->size(); i++)
        if (const Handler& each = (*handlers)[i]; !each.life.Ended())
            tasks.push_back([each] {
                if (!each.life.Ended()) static_cast<Callback<>&> (*each.function)();
            });
    return tasks;
}

std::vector<GameSettingsManager::Task> GameSettingsManager::EndCreateTasks(const MAPDATA* mapData) {
    return {
        [] { OwnChannel().OnMapLoadComplete(); },
        [] { CharacterManager::Instance()->CreateMyCharacter(); },
        [mapData] { MonsterSpawnManager::Instance()->HandleOnCompletedMapLoad(mapData); },
        [this] { mapGen->GetStageMapCamera()->SetCameraPosition(false); },
        [this, mapData] { AdjustThemeToMapGenerator(mapData->MapIndex); },
    };
}

void GameSettingsManager::ProcessStartGame(Routine effectTask) {
    const MAPDATA* map = curMapData;
    if (!map) return Debugs::LogError("no map is set to be started");
    const std::vector<Task> startCreate{[this] { loaded = false; }, [this] { ClearMap(); },
                                        [=, this] { SettingMapSize(*map); }, [=, this] { SettingMapATR(*map); }};
    const Step build(Stage::FieldSteps, [=, this](auto report) { return BuildField(mapGen, *map, report); });
    std::vector<Task> endCreate = EndCreateTasks(map);
    endCreate.insert(endCreate.begin(), [this] { loaded = true; });
    Begin(Process(effectTask, {startCreate, build, endCreate}, true));
}

void GameSettingsManager::ProcessStartGame(std::shared_ptr<UserHouseData> houseData,
                                           std::shared_ptr<HouseDecoration> deco) {
    const MAPDATA* map = curMapData;
    if (!map || !houseData) return Debugs::LogError("no house is set to be started");
    mapGen->OnHouseSizeChanged.Remove(this, &GameSettingsManager::OnHouseSizeChanaged);
    mapGen->OnHouseSizeChanged.Add(this, &GameSettingsManager::OnHouseSizeChanaged);
    const Step build(Stage::HouseSteps, [=, this](auto report) { return BuildHouse(houseData, deco, report); });
    std::vector<Task> endCreate = EndCreateTasks(map);
    endCreate.push_back([=, this] { SettingHousePrevMap(map, preMapData); });
    Begin(Process(nullptr, {build, endCreate}, false));
}

Routine GameSettingsManager::BuildHouse(std::shared_ptr<UserHouseData> house, std::shared_ptr<HouseDecoration> deco,
                                        Stage::Progress progress) {
    loaded = false;
    ClearMap();
    SoundManager::Instance()->StopAll(E_AUDIO_CHANNEL_TYPE::BGM_SPECIAL);
    SettingMapSize(houseMapData);
    co_yield Guarded(mapGen->CreateHouseMap(house, deco, progress));
    Attempt([&] { SettingHouseMapATR(*house); });
    loaded = true;
}

void GameSettingsManager::Begin(Routine process) {
    if (startRoutine) StopRoutine(startRoutine);
    startRoutine = process;
    StartRoutine(startRoutine);
}

Routine GameSettingsManager::Process(Routine effectTask, std::vector<Step> steps, bool endsReconnect) {
    isDuringMapProcess = true;
    co_yield Guarded(effectTask);
    EnableControls(false);
    if (const auto page = Page()) {
        page->Show(true);
        page->SetProgress(0);
    }

    steps.insert(steps.begin(), OnStartMapChange);
    for (const Phase* phase : {&OnCompletedMapChange, &OnProcessAfterMapChangeComplete, &OnStartGame})
        steps.emplace_back(*phase);
    curProc = totalProc = 0;
    for (Step& step : steps) {
        if (step.phase) step.length = step.phase->Count();
        totalProc += step.length;
    }

    std::string desc;
    for (Step& step : steps) {
        desc += '.';
        if (step.phase) {
            step.tasks = step.phase->Tasks();
            totalProc += std::abs(step.length - step.tasks.size());
        }
        const Stage::Progress report = [this, desc](float) {
            curProc++;
            ShowPhase(desc);
        };
        if (step.phase == &OnStartGame) co_yield PicturesInSight();
        co_yield step.build ? Guarded(step.build(report)) : ExecuteTasks(step.tasks, desc);
    }

    if (endsReconnect) NetworkManager::Instance()->isReconnnecting = false;
    Attempt([] { NetworkManager::Instance()->DequeueDelayedProtocol(); });
    Attempt([] { GameSceneManager::Instance()->OnGameStateInitialized(); });
    co_yield nullptr;
    if (const auto page = Page()) {
        page->SetProgress(1);
        page->Show(false);
    }
    EnableControls(true);
    isDuringMapProcess = false;
}

Routine GameSettingsManager::ExecuteTasks(std::vector<Task> tasks, std::string desc) {
    ShowPhase(desc);
    co_yield nullptr;
    for (const Task& task : tasks) {
        curProc++;
        Attempt(task);
        if (Page()) Page()->SetProgressText(desc, curProc, totalProc);
        co_yield nullptr;
    }
}

void GameSettingsManager::ShowPhase(const std::string& desc) const {
    if (Page()) Page()->SetProgress(desc, curProc, totalProc);
}

// Clearing the field.

static void EndAlert() {
    BD_OnScreenAlert& alert = BattleDisplay::Instance()->bd_OnScreenAlert;
    alert.DropAction(); // its callback may use objects that are removed here
    alert.Reset();
}

void GameSettingsManager::DeleteGameWorld(bool removeCharObj) {
    // otherwise the map change would continue behind the title, and hold back replies on the next connection
    if (isDuringMapProcess) {
        StopRoutine(startRoutine);
        isDuringMapProcess = OwnChannel().isWaitingMapLoad = false;
        loaded = true;
        EnableControls(true);
        if (Page()) Page()->Show(false);
    }
    // Grant the rewards of dying monsters now: later, they would be counted twice, or given to another hero.
    FightResults::ClearMonsterDeathInfo();
    CharacterManager::Instance()->RemoveAllCharGameObjects(removeCharObj);
    PetManager::Instance()->ClearPets();
    MonsterSpawnManager::Instance()->ClearMonsters();
    MapEventManager::Instance()->ClearAll();
    if (curMapData) EndAlert(); // null if no map has been played yet
    OrvaneUIManager::Instance()->CloseAllUI();
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Landscape);
    SoundManager::Instance()->StopAll(E_AUDIO_CHANNEL_TYPE::BGM_SPECIAL);
    if (removeCharObj) ClearMap();
    Resources::ReleaseUnused();
}
