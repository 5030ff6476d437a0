#include "ground/data/tables/maps/MapNodeTree.h"

#include "features/craft/gathering/GatheringManager.h"
#include "features/craft/gathering/GatheringResource.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/npc/NPCManager.h"
#include "game/world/events/FieldPortalUI.h"
#include "game/world/events/MapEventManager.h"
#include "game/world/events/PortalManager.h"
#include "ground/data/tables/events/CollectDatas.h"
#include "ground/data/tables/maps/MAPEVENT.h"

bool MapNodeEventLeap::CheckMapLeap(const MapNodeLeap* nodeLeap) const {
    const auto* wanted = dynamic_cast<const MapNodeEventLeap*>(nodeLeap);
    return wanted && wanted->MapEventType == MapEventType && wanted->MapEventID == MapEventID;
}

bool MapNodeNextLeap::CheckMapLeap(const MapNodeLeap* nodeLeap) const {
    if (const auto* next = dynamic_cast<const MapNodeNextLeap*>(nodeLeap))
        return next->MapEventType == MapEventType && next->MapEventNo == MapEventNo &&
               next->NextMapIndex == NextMapIndex;
    return MapNodeEventLeap(MapIndex, MapEventType, MapEventNo).CheckMapLeap(nodeLeap);
}

bool MapNodeMobLeap::CheckMapLeap(const MapNodeLeap* nodeLeap) const {
    const auto* wanted = dynamic_cast<const MapNodeMobLeap*>(nodeLeap);
    return wanted && (wanted->MobID == MobID || wanted->MobID == -1) &&
           (wanted->MapIndex == 0 || wanted->MapIndex == MapIndex);
}

/// The server numbers points by their map events. A fishing point is the client's own, and numbered by its kind.
static Ref<GatheringResource> GatheringPointOf(int eventNo) {
    const auto gathering = GatheringManager::Instance();
    if (const auto point = gathering->Point(eventNo)) return point;
    const MAPEVENT* event =
        MapEventManager::Instance()->GetCurrMapEvent([=](auto& each) { return each.No == eventNo; });
    const auto fishing = gathering->FishingPoint();
    return event && fishing && fishing->Data->id == event->EventTypeID ? fishing : nullptr;
}

MapCell MapNodeEventLeap::GetMapXY() const {
    const auto tileOf = [](const auto& it) {
        return it ? MapCell{std::abs(it->CurrentX()), std::abs(it->CurrentY())} : Nowhere;
    };
    switch (MapEventType) {
    case eMAPEVENTType::NPC: return tileOf(NPCManager::Instance()->GetNpcControl(MapEventID));
    case eMAPEVENTType::PORTAL:
    case eMAPEVENTType::TELEPORT: return tileOf(PortalManager::Instance()->GetFieldPortalUI(MapEventID));
    case eMAPEVENTType::GATHERING: return tileOf(GatheringPointOf(MapEventID));
    default: return Nowhere;
    }
}

MapCell MapNodeNextLeap::GetMapXY() const {
    if (MapEventType != eMAPEVENTType::PORTAL) return Nowhere;
    return MapNodeEventLeap(MapIndex, MapEventType, MapEventNo).GetMapXY();
}

MapCell MapNodeMobLeap::GetMapXY() const {
    const auto monsters = MonsterSpawnManager::Instance();
    const auto keys =
        MobID == -1 ? monsters->GetMonsterKeyList() : monsters->GetMonsterKeyList(MobID, MonsterAIType::NONE);
    const auto nearest = monsters->GetNearestMonsterAI(keys, -1, true, true, true, true);
    return nearest ? MapCell{nearest->CharacterState().currentX, nearest->CharacterState().currentY} : Nowhere;
}

void MapNodeTree::AddMapNode(eMAPEVENTType mapEventType, int mapEventID, int mapIndex) {
    if (mapIndex == -1) ChildLeapList.push_back(std::make_shared<MapNodeEventLeap>(MapIndex, mapEventType, mapEventID));
    else ChildLeapList.push_back(std::make_shared<MapNodeNextLeap>(MapIndex, mapEventType, mapEventID, mapIndex));
}

void MapNodeTree::AddMapNode(int mobID) { ChildLeapList.push_back(std::make_shared<MapNodeMobLeap>(MapIndex, mobID)); }

const MapNodeLeap* MapNodeTree::CheckMapLeap(const MapNodeLeap* nodeLeap) const {
    if (dynamic_cast<const MapNodeXYLeap*>(nodeLeap) && nodeLeap->MapIndex == MapIndex) return nodeLeap;
    for (const auto& leap : ChildLeapList)
        if (leap->CheckMapLeap(nodeLeap)) return leap.get();
    return nullptr;
}

MapNodeNextLeap* MapNodeTree::GetMapNextLeap(int mapEventID) const {
    for (const auto& leap : ChildLeapList)
        if (auto* next = dynamic_cast<MapNodeNextLeap*>(leap.get()); next && next->MapEventNo == mapEventID)
            return next;
    return nullptr;
}
