#pragma once
#include "ground/data/tables/maps/MapATR.h"
#include "ground/data/tables/maps/MapEventTypes.h"

#include <memory>
#include <vector>

/// Something on a map that auto move can go to: either a node in the graph of maps, or the target of a search.
struct MapNodeLeap {
    int MapIndex;

    explicit MapNodeLeap(int mapIndex) : MapIndex(mapIndex) {}
    virtual ~MapNodeLeap() = default;
    /// Whether this node is the target `nodeLeap`.
    virtual bool CheckMapLeap(const MapNodeLeap* nodeLeap) const = 0;
    bool IsIncludeAutoMoving() const { return true; }
};

/// An NPC, identified by its id, or a portal, teleport or gathering point, identified by its event's number.
struct MapNodeEventLeap : MapNodeLeap {
    eMAPEVENTType MapEventType;
    int MapEventID;
    int MapIndexOfEvent; // the only map to search; 0: all maps

    MapNodeEventLeap(int mapIndex, eMAPEVENTType type, int id, int mapIndexOfEvent = 0)
        : MapNodeLeap(mapIndex), MapEventType(type), MapEventID(id), MapIndexOfEvent(mapIndexOfEvent) {}
    bool CheckMapLeap(const MapNodeLeap* nodeLeap) const override;
};

/// A portal and the map that it leads to (0: none).
struct MapNodeNextLeap : MapNodeLeap {
    eMAPEVENTType MapEventType;
    int MapEventNo, NextMapIndex;

    MapNodeNextLeap(int mapIndex, eMAPEVENTType type, int no, int nextMapIndex)
        : MapNodeLeap(mapIndex), MapEventType(type), MapEventNo(no), NextMapIndex(nextMapIndex) {}
    bool CheckMapLeap(const MapNodeLeap* nodeLeap) const override;
};

/// A kind of monster. As the target of a search, MobID can be -1 for any monster, and MapIndex 0 for any map.
struct MapNodeMobLeap : MapNodeLeap {
    int MobID;

    MapNodeMobLeap(int mapIndex, int mobID) : MapNodeLeap(mapIndex), MobID(mobID) {}
    bool CheckMapLeap(const MapNodeLeap* nodeLeap) const override;
};

/// A tile of a map, or the map as a whole.
struct MapNodeXYLeap : MapNodeLeap {
    int MapX = 0, MapY = 0;
    int m_nUid; // for a place with a scene of its own, the owner's id
    bool moveToPosition = false;

    MapNodeXYLeap(int mapIndex, int x, int y, int uid)
        : MapNodeLeap(mapIndex), MapX(x ? x : 1), MapY(y), m_nUid(uid), moveToPosition(true) {}
    explicit MapNodeXYLeap(int mapIndex, int uid = 0) : MapNodeLeap(mapIndex), m_nUid(uid) {}
    bool CheckMapLeap(const MapNodeLeap*) const override { return false; }
};

/// Everything that can be reached on one map.
struct MapNodeTree {
    int MapIndex;
    std::vector<std::shared_ptr<MapNodeLeap>> ChildLeapList{};

    /// Adds an event. If mapIndex isn't -1, adds a portal to that map.
    void AddMapNode(eMAPEVENTType mapEventType, int mapEventID, int mapIndex);
    void AddMapNode(int mobID);
    // Return null if there is none.
    const MapNodeLeap* CheckMapLeap(const MapNodeLeap* nodeLeap) const;
    MapNodeNextLeap* GetMapNextLeap(int mapEventID) const;
};
