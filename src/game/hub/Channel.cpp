#include "game/hub/Channel.h"

#include "engine/Clock.h"
#include "game/hub/DamageProcessor.h"
#include "game/hub/GameScene_Base.h"
#include "game/hub/MultiGameManager.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/badges/Notices.h"

ChannelInfo& OwnChannel() { return MultiGameManager::Instance()->channelInfo; }
RequestMapData& NextMap() { return MultiGameManager::Instance()->requestMapData; }

bool ChannelInfo::OnRequest() {
    if (isWaitingResponse) return false;
    previousChannelData = {roomID, channelID, seedNum};
    // keep the room's clock: if the server refuses, the hero stays with the room's monsters, which must stay in sync
    SetInfo(-1, -1, 0);
    return isWaitingResponse = true;
}

bool ChannelInfo::MayChoose() const {
    if (!IsMoving()) return true;
    NotificationInfo answer{NotificationType::BASIC, 0, 0, cText::GetText(RefusalTexts::OnTheWay)};
    // drop the message after the hero has arrived
    answer.worth = {NewsWorth::Forever, [] { return OwnChannel().IsMoving(); }};
    AddNotice(std::move(answer));
    return false;
}

void ChannelInfo::OnResponse(bool isSuccess, double upTime) {
    if (!std::exchange(isWaitingResponse, false)) Debugs::LogError("Request, Response match error.");
    const auto& [room, channel, seed] = previousChannelData;
    if (!isSuccess) return SetInfo(room, channel, seed);
    isWaitingMapLoad = true;
    setUpTime = Clock::RealTime();
    startedTime = (NetworkManager::Instance()->GetLatencyOfCurrentNode() + upTime) * 0.001;
}

void ChannelInfo::OnRefused() {
    if (isWaitingResponse) OnResponse(false);
}

void ChannelInfo::OnMapLoadComplete() {
    const auto scenes = GameSceneManager::Instance();
    const bool freePvp = scenes->CurScene() == GameScene::PVP || NextMap().isPvpMap();
    const auto scene = GameScene_Base::Current();
    if (scene && scene->damageProcessor) scene->damageProcessor->enableFreePvP = freePvp;
    isWaitingMapLoad = false;
}

double ChannelInfo::realTimeSinceEnter() const { return Clock::RealTime() - setUpTime; }

// The next map.

RequestMapData::RequestMapData(const MAPDATA& map, Routine waitTask)
    : mapData(&map), waitTask(std::move(waitTask)), mapIndex(map.MapIndex), mapX(map.BaseX), mapY(map.BaseY) {}

RequestMapData::RequestMapData(int mapIndex, int mapID, int mapX, int mapY, Routine waitTask)
    : mapData(MapDataManager::Instance()->GetMAPDataByMapIndex(mapIndex)), waitTask(std::move(waitTask)),
      mapIndex(mapIndex), mapID(mapID), mapX(mapX), mapY(mapY) {}

bool RequestMapData::isPvpMap() const { return mapData && mapData->map_pvp == 1; }
