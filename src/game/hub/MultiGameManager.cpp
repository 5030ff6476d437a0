#include "game/hub/MultiGameManager.h"

#include "engine/Clock.h"
#include "game/character/combat/hits/DamageProcessor.h"
#include "game/hub/FieldPush.h"
#include "game/hub/GameScene_Base.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/popups/Unasked.h"

COMPONENT(MultiGameManager);

void MultiGameManager::OnWake() {
    for (const FieldPush* push : FieldPush::All())
        push->command->AddEvent(this, [this, push](bool isSuccess, const Record& reply, const ResultCode* code) {
            const Unasked unasked;
            if (push->onResult) push->onResult(*this, isSuccess, reply, code);
            else if (isSuccess) push->onSuccess(*this, reply);
        });
}

void MultiGameManager::Listen(NetworkManager& network) {
    network.OnGameStart.Add(this, &MultiGameManager::Reset);
    network.OnGameStart.Add(this, &MultiGameManager::OnLogout);
    Protocol::onReset().Add(this, [this] { channelInfo.OnRefused(); }); // the request for another map is gone
    network.OnLoadUserInfo.Add(this, &MultiGameManager::StartDayResetTimer);
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, &MultiGameManager::onStartMapChange);
    GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, &MultiGameManager::onCompletedMapChange);
    GameSceneManager::Instance()->OnStartSceneChange.Add(this, &MultiGameManager::onStartSceneChange);
}

void MultiGameManager::onStartSceneChange(const GameScene* scene) {
    if (scene == GameScene::Lobby) OnLogout();
    for (IResetter& each : reseterList) each.SetNeedReset(false);
}

void MultiGameManager::OnLogout() {
    doDataMonitoring = false;
    timerJobList.clear();
    CoroutineManager::Instance()->RemoveCoroutine(this, std::exchange(dungeonInfoRequestingRoutine, {}));
}

FIELD_PUSH(REQUEST_PING, OnResult_Pong) { NetworkManager::Instance()->ReceivedPong(); }

// The room.

bool MultiGameManager::ChannelInfo::OnRequest() {
    if (isWaitingResponse) return false;
    previousChannelData = {roomID, channelID, seedNum};
    SetInfo(-1, -1, 0); // the room's clock runs on: after a refusal its monsters must still keep step
    return isWaitingResponse = true;
}

void MultiGameManager::ChannelInfo::OnResponse(bool isSuccess, double upTime) {
    if (!std::exchange(isWaitingResponse, false)) Debugs::LogError("Request, Response match error.");
    const auto& [room, channel, seed] = previousChannelData;
    if (!isSuccess) return SetInfo(room, channel, seed);
    isWaitingMapLoad = true;
    setUpTime = Clock::ExactRealTime();
    startedTime = (NetworkManager::Instance()->GetLatencyOfCurrentNode() + upTime) * 0.001;
}

void MultiGameManager::ChannelInfo::OnRefused() {
    if (isWaitingResponse) OnResponse(false);
}

void MultiGameManager::ChannelInfo::OnMapLoadComplete() {
    const auto scenes = GameSceneManager::Instance();
    const bool freePvp = scenes->CurScene() == GameScene::PVP || Instance()->requestMapData.isPvpMap();
    const auto scene = GameScene_Base::Current();
    if (scene && scene->damageProcessor) scene->damageProcessor->enableFreePvP = freePvp;
    isWaitingMapLoad = false;
}

double MultiGameManager::ChannelInfo::realTimeSinceEnter() const { return Clock::ExactRealTime() - setUpTime; }

// The next map.

MultiGameManager::RequestMapData::RequestMapData(const MAPDATA& map, Routine waitTask)
    : mapData(&map), waitTask(std::move(waitTask)), mapIndex(map.MapIndex), mapX(map.BaseX), mapY(map.BaseY) {}

MultiGameManager::RequestMapData::RequestMapData(int mapIndex, int mapID, int mapX, int mapY, Routine waitTask)
    : mapData(MapDataManager::Instance()->GetMAPDataByMapIndex(mapIndex)), waitTask(std::move(waitTask)),
      mapIndex(mapIndex), mapID(mapID), mapX(mapX), mapY(mapY) {}

bool MultiGameManager::RequestMapData::isPvpMap() const { return mapData && mapData->map_pvp == 1; }
