/*
 * Builds a graph with the maps as nodes and the portals as edges, and searches it for the route
 * through the fewest portals. BuildGraph reads the map, event, portal and monster tables, so these
 * must be loaded before it runs. FindPathMapNode hands the search to Engine::Post and reports
 * through a callback.
 */
#include "engine/Engine.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"

static constexpr int HouseMap = 50001; // its door's destination is unknown until the player is inside

void MapDataManager::BuildGraph() {
    mapNodeDataDic.clear();
    for (const MAPDATA& map : mapDataDic.Rows()) mapNodeDataDic.try_emplace(map.MapIndex, MapNodeTree{map.MapIndex});

    for (const MAPEVENT& event : mapEventDic.Rows()) {
        using enum eMAPEVENTType;
        MapNodeTree* tree = GetMapNodeTree(event.MapIndex());
        if (!tree) continue;
        const eMAPEVENTType type = event.eEventType();
        // NPCs are entered by EventTypeID but the other events by No, and a search target must
        // carry the same kind of number.
        if (type == NPC) tree->AddMapNode(type, event.EventTypeID, -1);
        if (type == GATHERING || type == TELEPORT) tree->AddMapNode(type, event.No, -1);
        if (type != PORTAL) continue;
        const EVENTPORTAL* portal = GetData_EVENTPORTAL(event.EventTypeID);
        // Destination 0 lets the door be found as a target, while FindPath never goes through it.
        if (tree->MapIndex == HouseMap) tree->AddMapNode(type, event.No, 0);
        else if (portal && portal->MapIndex() != -1) tree->AddMapNode(type, event.No, portal->MapIndex());
    }

    for (const MOBARRANGE& row : MobArrangeManager::Instance()->mobArrangeDic.Rows())
        if (MapNodeTree* tree = GetMapNodeTree(row.MapIndex()); tree && row.MapIndex() != 0 && row.Count != 0)
            tree->AddMapNode(row.MobID);
}

MapNodeTree* MapDataManager::GetMapNodeTree(int mapIndex) {
    const auto found = mapNodeDataDic.find(mapIndex);
    return found == mapNodeDataDic.end() ? nullptr : &found->second;
}

bool MapDataManager::checkFindPathMapNode(int mapIndex, const MapNodeLeap* nodeLeap) {
    const auto* event = dynamic_cast<const MapNodeEventLeap*>(nodeLeap);
    // The node comparison ignores MapIndexOfEvent, so the restriction to one map has to be applied
    // here.
    if (event && event->MapIndexOfEvent > 0 && event->MapIndexOfEvent != mapIndex) return false;
    const MapNodeTree* tree = GetMapNodeTree(mapIndex);
    return tree && tree->CheckMapLeap(nodeLeap);
}

std::optional<MapDataManager::Route> MapDataManager::FindPath(int curMapIndex,
                                                              const std::shared_ptr<MapNodeLeap>& nodeLeap) {
    // Also serves as the set of maps already seen, which keeps portals that lead back from looping
    // forever.
    std::map<int, Route> routes{{curMapIndex, {}}};
    std::vector<int> reached{curMapIndex};
    // The list grows inside the loop, so it is walked by index; iterators could become invalid.
    for (size_t i = 0; i < reached.size(); i++) {
        const int map = reached[i];
        // This reference survives the insertions below because std::map doesn't move its elements.
        Route& route = routes[map];
        if (checkFindPathMapNode(map, nodeLeap.get())) {
            const auto* place = dynamic_cast<const MapNodeXYLeap*>(nodeLeap.get());
            // The last portal then ends the route. On the current map the target is added instead,
            // so the route isn't empty.
            if (place && !place->moveToPosition && map != curMapIndex) return route; // reaching the map is enough
            // This changes the caller's own object, which the route shares.
            nodeLeap->MapIndex = map;
            route.push_back(nodeLeap);
            return route;
        }
        const MapNodeTree* tree = GetMapNodeTree(map);
        if (!tree) continue;
        for (const auto& leap : tree->ChildLeapList) {
            const auto* portal = dynamic_cast<const MapNodeNextLeap*>(leap.get());
            if (!portal || portal->NextMapIndex <= 0 || routes.contains(portal->NextMapIndex)) continue;
            // The route to a new map is the route to this one plus the portal between them.
            routes[portal->NextMapIndex] = route;
            routes[portal->NextMapIndex].push_back(leap);
            reached.push_back(portal->NextMapIndex);
        }
    }
    return std::nullopt;
}

void MapDataManager::FindPathMapNode(int curMapIndex, std::shared_ptr<MapNodeLeap> nodeLeap,
                                     std::function<void(bool, const Route&)> onResult) {
    // The lambda holds its own copies of the target pointer and the callback. Without a route, the
    // callback gets false and an empty list.
    Engine::Post(Bound(this, [=, this] {
        const auto route = FindPath(curMapIndex, nodeLeap);
        if (onResult) onResult(route.has_value(), route.value_or(Route()));
    }));
}
