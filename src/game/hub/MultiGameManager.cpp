#include "game/hub/MultiGameManager.h"

#include "engine/Clock.h"
#include "game/hub/DamageProcessor.h"
#include "game/hub/FieldPush.h"
#include "game/hub/GameScene_Base.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/popups/Unasked.h"
#include "user/badges/ContentsAlarm.h"

COMPONENT(MultiGameManager);

void MultiGameManager::OnWake() {
    OnCurrCharDataLoaded.Add(nullptr, [] { ContentsAlarm::ResetAllAlarm(ServerAlarmType::Character); });
    for (const FieldPush* push : FieldPush::All())
        push->command->AddEvent(this, [this, push](bool isSuccess, const Record& reply, const ResultCode* code) {
            const Unasked unasked;
            if (push->onResult) push->onResult(*this, isSuccess, reply, code);
            else if (isSuccess) push->onSuccess(*this, reply);
        });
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
