#pragma once
#include "ground/data/tables/maps/MapATR.h"
#include "ground/data/tables/maps/MapEventTypes.h"

#include <memory>
#include <vector>

/// Something in a map that auto move can go to: a part of the graph of maps, or a target that is wanted.
struct MapNodeLeap {
    int MapIndex;

    explicit MapNodeLeap(int mapIndex) : MapIndex(mapIndex) {}
    virtual ~MapNodeLeap() = default;
    /// Whether this one of the graph is what `nodeLeap` wants.
    virtual bool CheckMapLeap(const MapNodeLeap* nodeLeap) const = 0;
    bool IsIncludeAutoMoving() const { return true; }
};

/// An NPC by its id, or a portal, teleport or gathering point by its event's number.
struct MapNodeEventLeap : MapNodeLeap {
    eMAPEVENTType MapEventType;
    int MapEventID;
    int MapIndexOfEvent; // the one map to find it in; 0: any

    MapNodeEventLeap(int mapIndex, eMAPEVENTType type, int id, int mapIndexOfEvent = 0)
        : MapNodeLeap(mapIndex), MapEventType(type), MapEventID(id), MapIndexOfEvent(mapIndexOfEvent) {}
    bool CheckMapLeap(const MapNodeLeap* nodeLeap) const override;
};

/// A portal, with the map that it leads to (0: none).
struct MapNodeNextLeap : MapNodeLeap {
    eMAPEVENTType MapEventType;
    int MapEventNo, NextMapIndex;

    MapNodeNextLeap(int mapIndex, eMAPEVENTType type, int no, int nextMapIndex)
        : MapNodeLeap(mapIndex), MapEventType(type), MapEventNo(no), NextMapIndex(nextMapIndex) {}
    bool CheckMapLeap(const MapNodeLeap* nodeLeap) const override;
};

/// A kind of monster. One that is wanted may say -1 for any monster, and 0 for any map.
struct MapNodeMobLeap : MapNodeLeap {
    int MobID;

    MapNodeMobLeap(int mapIndex, int mobID) : MapNodeLeap(mapIndex), MobID(mobID) {}
    bool CheckMapLeap(const MapNodeLeap* nodeLeap) const override;
};

/// A tile of a map, or just the map.
struct MapNodeXYLeap : MapNodeLeap {
    int MapX = 0, MapY = 0;
    int m_nUid; // the owner of a place that is entered through another scene
    bool moveToPosition = false;

    MapNodeXYLeap(int mapIndex, int x, int y, int uid)
        : MapNodeLeap(mapIndex), MapX(x ? x : 1), MapY(y), m_nUid(uid), moveToPosition(true) {}
    explicit MapNodeXYLeap(int mapIndex, int uid = 0) : MapNodeLeap(mapIndex), m_nUid(uid) {}
    bool CheckMapLeap(const MapNodeLeap*) const override { return false; }
};

/// All that can be reached in one map.
struct MapNodeTree {
    int MapIndex;
    std::vector<std::shared_ptr<MapNodeLeap>> ChildLeapList{};

    /// An event, or with a map other than -1 a portal to it.
    void AddMapNode(eMAPEVENTType mapEventType, int mapEventID, int mapIndex);
    void AddMapNode(int mobID);
    // Null where there is none.
    const MapNodeLeap* CheckMapLeap(const MapNodeLeap* nodeLeap) const;
    MapNodeNextLeap* GetMapNextLeap(int mapEventID) const;
};
