#include "game/gathering/GatheringManager.h"
#include "game/gathering/GatheringResource.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/npc/NPCManager.h"
#include "game/travel/FieldPortalUI.h"
#include "game/travel/MapEventManager.h"
#include "game/travel/PortalManager.h"
#include "game/world/PlacesOnMap.h"
#include "ground/data/tables/events/CollectDatas.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/maps/MapNodeTree.h"

static constexpr MapCell Nowhere{-1, -1};

/// The server identifies gathering points by their map events. Fishing points only exist in the client, and are
/// identified by their kind.
static Ref<GatheringResource> GatheringPointOf(int eventNo) {
    const auto gathering = GatheringManager::Instance();
    if (const auto point = gathering->Point(eventNo)) return point;
    const MAPEVENT* event =
        MapEventManager::Instance()->GetCurrMapEvent([=](auto& each) { return each.No == eventNo; });
    const auto fishing = gathering->FishingPoint();
    return event && fishing && fishing->Data->id == event->EventTypeID ? fishing : nullptr;
}

static MapCell CellOfEvent(eMAPEVENTType type, int id) {
    const auto tileOf = [](const auto& it) {
        return it ? MapCell{std::abs(it->CurrentX()), std::abs(it->CurrentY())} : Nowhere;
    };
    switch (type) {
    case eMAPEVENTType::NPC: return tileOf(NPCManager::Instance()->GetNpcControl(id));
    case eMAPEVENTType::PORTAL:
    case eMAPEVENTType::TELEPORT: return tileOf(PortalManager::Instance()->GetFieldPortalUI(id));
    case eMAPEVENTType::GATHERING: return tileOf(GatheringPointOf(id));
    default: return Nowhere;
    }
}

static MapCell CellOfNearestMob(int id) {
    const auto monsters = MonsterSpawnManager::Instance();
    const auto keys = id == -1 ? monsters->GetMonsterKeyList() : monsters->GetMonsterKeyList(id, MonsterAIType::NONE);
    const auto nearest = monsters->GetNearestMonsterAI(keys, -1, true, true, true, true);
    return nearest ? MapCell{nearest->CharacterState().currentX, nearest->CharacterState().currentY} : Nowhere;
}

std::optional<float> PlaceOfPerson(int npcId) {
    const auto npc = NPCManager::Instance()->GetNpcControl(npcId);
    return npc ? std::optional(npc->Object().Position().x) : std::nullopt;
}

MapCell GetMapXY(const MapNodeLeap& leap) {
    if (const auto* tile = dynamic_cast<const MapNodeXYLeap*>(&leap)) return {tile->MapX, tile->MapY};
    if (const auto* mob = dynamic_cast<const MapNodeMobLeap*>(&leap)) return CellOfNearestMob(mob->MobID);
    if (const auto* event = dynamic_cast<const MapNodeEventLeap*>(&leap))
        return CellOfEvent(event->MapEventType, event->MapEventID);
    const auto* next = dynamic_cast<const MapNodeNextLeap*>(&leap);
    return next && next->MapEventType == eMAPEVENTType::PORTAL ? CellOfEvent(next->MapEventType, next->MapEventNo)
                                                               : Nowhere;
}
