#include "game/travel/MapEventManager.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "game/gathering/GatheringManager.h"
#include "game/hub/FieldEvents.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/npc/NPCManager.h"
#include "game/npc/NpcControl.h"
#include "game/travel/PortalManager.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/PlacesOnMap.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/sound/SoundData.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

using When = eMapEventRequireWhen;
using MapEventKind = eMAPEVENTType;

static constexpr float TouchDelay = 1;
static constexpr int TutorialControlStep = 0;

static bool IsPortal(const MAPEVENT& event) {
    return event.eEventType() == MapEventKind::PORTAL || event.eEventType() == MapEventKind::TELEPORT;
}

void MapEventManager::OnWake() {
    const auto world = GameSettingsManager::Instance();
    world->OnStartMapChange.Add(this, &MapEventManager::ClearAll);
    world->OnCompletedMapChange.Add(this, &MapEventManager::onMapChangeCompleted);
}

void MapEventManager::onMapChangeCompleted() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (!map || map->eMapInfoType == MapInfoType::LOCAL || GameSceneManager::Instance()->CurScene() == GameScene::PVP)
        return;
    Init(map, MapDataManager::Instance()->GetDataList_MAPEVENT(map->Stage, map->Group));
    ProcessMapEventDicForBit(When::MAPENTER);
}

void MapEventManager::Init(const MAPDATA* curMapData, std::vector<const MAPEVENT*> eventData) {
    currentMapData = curMapData;
    mapEventDataList = std::move(eventData);
    Listen();
    const auto ofType = [this](MapEventKind type) {
        auto events = mapEventDataList;
        std::erase_if(events, [=](const MAPEVENT* each) { return each->eEventType() != type; });
        return events;
    };
    PortalManager::Instance()->Init(currentMapData, ofType(MapEventKind::PORTAL), ofType(MapEventKind::TELEPORT));
    NPCManager::Instance()->Init(currentMapData, ofType(MapEventKind::NPC));
    OnMapEventInitialized();
}

void MapEventManager::Listen() {
    onThisMap = std::make_unique<Visit>();
    const auto run = [this](auto& signal, When moment) {
        signal.Add(onThisMap.get(), [=, this](auto&&...) { ProcessMapEventDicForBit(moment); });
    };
    if (const auto own = FindOwnData()) {
        run(own->OnLevelUp, When::CHANGE);
        run(own->CharQuestInfo.OnFulfillCondition, When::CHANGE);
        own->CharQuestInfo.OnCompleteQuest.Add(
            onThisMap.get(), [this](const auto& quest) { HideCompleteQuestDependentNPCs(quest->Data->quest_id); });
    }
    run(MonsterSpawnManager::Instance()->OnPlayerMonsterKill, When::CHANGE);
    run(InField().OnDungeonStart, When::DUNGEON_START);
    run(InField().OnDungeonClear, When::DUNGEON_CLEAR);
}

void MapEventManager::ClearAll() {
    onThisMap.reset();
    PortalManager::Instance()->Clear();
    NPCManager::Instance()->ClearData();
    GatheringManager::Instance()->ClearAll();
    SoundManager::Instance()->ClearAudioClip(E_AUDIO_CLIP_GROUP::Map);
}

void MapEventManager::ProcessMapEventDicForBit(When evtRequireWhen) {
    const int moment = static_cast<int>(evtRequireWhen);
    for (const int moments : {1, 2, 3, 4, 5, 6, 7, 8, 16, 255}) {
        if ((moments & moment) != moment) continue;
        const auto names = [=](const MAPEVENT_REQUIRE& each) {
            return each.Type == eMapEventRequireType::WHEN && each.Id == moments;
        };
        for (const MAPEVENT* event : std::vector(mapEventDataList))
            if (onThisMap && std::ranges::any_of(event->RequireDataList, names)) runMapEvent(*event);
    }
}

/// In the tutorial's first step, only the NPC who gives the quest reacts.
static bool MayAnswer(const MAPEVENT& event) {
    return Lessons::tutorialStep() != TutorialControlStep || IsPersonOfLesson(event);
}

bool ProcessMapEventDic(Rect hitbox) { return MapEventManager::Instance()->ProcessMapEventDic(hitbox); }

bool MapEventManager::ProcessMapEventDic(Rect hitbox) {
    if (Clock::Time() < touchGateOpens) return false;
    touchGateOpens = Clock::Time() + TouchDelay;
    const bool isFirstStep = Lessons::tutorialStep() == TutorialControlStep;

    const auto gathering = GatheringManager::Instance();
    bool isFishing = false, ran = false;
    const int point = isFirstStep ? 0 : gathering->GetCollisionCollectKey(hitbox, isFishing);
    if (point < 1 || isFishing) // a fishing spot is only used if there is nothing else in the area
        for (const MAPEVENT* event : std::vector(mapEventDataList)) {
            if (!onThisMap) break;
            // auto play uses these events to find gathering points; they do nothing themselves
            if (event->eEventType() == MapEventKind::GATHERING) continue;
            const MAPDATA& map = *currentMapData;
            const Rect area =
                cMap::CreateRectFromMapEvent(*event, map.Map_Width_Size, map.Map_Height_Size, map.Map_Link);
            if (!cMap::RectCollision(area, hitbox) || !MayAnswer(*event)) continue;
            runMapEvent(*event);
            ran = true;
        }
    if (!ran && point >= 1) gathering->ExeGathering(point);
    return ran;
}

void MeetPerson(int npcId) { MapEventManager::Instance()->MeetPerson(npcId); }

void MapEventManager::MeetPerson(int npcId) {
    const auto npc = NPCManager::Instance()->GetNpcControl(npcId);
    for (const MAPEVENT* event : std::vector(mapEventDataList))
        if (npc && onThisMap && event->eEventType() == MapEventKind::NPC && event->EventTypeID == npcId &&
            MayAnswer(*event) && CheckRequireMapEvent(*event) && !IsRefusedByLesson(*event))
            npc->OnStartMapEvent(true);
}

void MapEventManager::runMapEvent(const MAPEVENT& mapEvent) {
    if (mapEvent.eventSubType() == eEventSubType::VISIBLE_USER) visibleMapEvent(mapEvent);
    if (mapEvent.eventSubType() == eEventSubType::EXEC_USER) exeMapEvent(mapEvent);
}

void MapEventManager::exeMapEvent(const MAPEVENT& mapEvent) {
    const MapEventKind type = mapEvent.eEventType();
    if (type == MapEventKind::EMPTY) return;
    if (!CheckRequireMapEvent(mapEvent)) {
        if (IsPortal(mapEvent)) PortalManager::StopAutoMove(); // otherwise the hero would wait in front of the portal
        return;
    }
    if (IsRefusedByLesson(mapEvent)) return;
    const auto portals = PortalManager::Instance();
    if (type == MapEventKind::NPC) NPCManager::Instance()->StartMapEvent(mapEvent);
    if (type == MapEventKind::BGM) SoundManager::Instance()->PlayMapBGM(mapEvent.EventTypeID);
    if (IsPortal(mapEvent) && portals->GetVisible(mapEvent.No)) portals->Process(mapEvent, nullptr, false);
}

void MapEventManager::visibleMapEvent(const MAPEVENT& mapEvent) {
    if (mapEvent.eEventType() == MapEventKind::NPC && CheckRequireMapEvent(mapEvent))
        NPCManager::Instance()->StartMapEvent(mapEvent);
    if (IsPortal(mapEvent)) PortalManager::Instance()->SetVisible(mapEvent.No, CheckRequireMapEvent(mapEvent));
}

// An NPC who only came to complete a quest leaves afterwards.
void MapEventManager::HideCompleteQuestDependentNPCs(int questID) {
    const auto waitsForIt = [=](const MAPEVENT_REQUIRE& each) {
        int id = 0;
        return each.Type == eMapEventRequireType::QUEST && TryParse(each.Value1, id) && id == questID &&
               eMapEventRequireQuest{each.Id} == eMapEventRequireQuest::FULLFILL_CONDITION;
    };
    for (const MAPEVENT* event : mapEventDataList)
        if (event->eEventType() == MapEventKind::NPC && event->eventSubType() == eEventSubType::VISIBLE_USER &&
            std::ranges::any_of(event->RequireDataList, waitsForIt))
            if (const auto npc = NPCManager::Instance()->GetNpcControl(event->EventTypeID)) npc->Activate(false);
}

const MAPEVENT* MapEventManager::GetCurrMapEvent(const std::function<bool(const MAPEVENT&)>& pred) const {
    for (const MAPEVENT* event : mapEventDataList)
        if (pred(*event)) return event;
    return nullptr;
}

const MAPEVENT* MapEventManager::GetCurrMapEvent(MapEventKind type) const {
    return GetCurrMapEvent([=](const MAPEVENT& each) { return each.eEventType() == type; });
}
