/*
 * Fills the list of things on a map and compares them with the target of a search. MapNodeTree
 * asks each of its nodes in turn, and each kind of node decides by the target's dynamic type
 * whether it matches.
 */
#include "ground/data/tables/maps/MapNodeTree.h"

bool MapNodeEventLeap::CheckMapLeap(const MapNodeLeap* nodeLeap) const {
    const auto* wanted = dynamic_cast<const MapNodeEventLeap*>(nodeLeap);
    return wanted && wanted->MapEventType == MapEventType && wanted->MapEventID == MapEventID;
}

bool MapNodeNextLeap::CheckMapLeap(const MapNodeLeap* nodeLeap) const {
    if (const auto* next = dynamic_cast<const MapNodeNextLeap*>(nodeLeap))
        return next->MapEventType == MapEventType && next->MapEventNo == MapEventNo &&
               next->NextMapIndex == NextMapIndex;
    // A portal can also be sought as a plain event, by type and number, whatever map it leads to.
    return MapNodeEventLeap(MapIndex, MapEventType, MapEventNo).CheckMapLeap(nodeLeap);
}

bool MapNodeMobLeap::CheckMapLeap(const MapNodeLeap* nodeLeap) const {
    const auto* wanted = dynamic_cast<const MapNodeMobLeap*>(nodeLeap);
    // The wildcards count only in the target, so the roles of node and target can't be swapped.
    return wanted && (wanted->MobID == MobID || wanted->MobID == -1) &&
           (wanted->MapIndex == 0 || wanted->MapIndex == MapIndex);
}

void MapNodeTree::AddMapNode(eMAPEVENTType mapEventType, int mapEventID, int mapIndex) {
    // Only -1 means a plain event; 0 still makes a portal node, one without a destination.
    if (mapIndex == -1) ChildLeapList.push_back(std::make_shared<MapNodeEventLeap>(MapIndex, mapEventType, mapEventID));
    else ChildLeapList.push_back(std::make_shared<MapNodeNextLeap>(MapIndex, mapEventType, mapEventID, mapIndex));
}

void MapNodeTree::AddMapNode(int mobID) { ChildLeapList.push_back(std::make_shared<MapNodeMobLeap>(MapIndex, mobID)); }

const MapNodeLeap* MapNodeTree::CheckMapLeap(const MapNodeLeap* nodeLeap) const {
    // Places have no nodes in the list, so the tree compares its own index and returns the target
    // itself.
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
