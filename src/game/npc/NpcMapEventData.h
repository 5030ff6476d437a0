#pragma once
#include "engine/Vector.h"

enum class eEventSubType : int;
struct MAPDATA;
struct MAPEVENT;

enum class eNpcMapEventPlayType : int { NONE = 0, DUNGEON_EXIT_NPC = 1 };

/// The rules of the map event that placed an NPC.
struct NpcMapEventData {
    NpcMapEventData(const MAPEVENT& mapEvent, const MAPDATA& map);

    const MAPEVENT* mapEvent;
    Rect npcEvtRect; // in the world
    eNpcMapEventPlayType NpcEvtPlayType = eNpcMapEventPlayType::NONE;
    bool isExistObjectImg; // it has a body
    eEventSubType evtSubType;

    /// Whether the talk may open now. The player is told of a wrong level, gender or job.
    bool CheckRequireMapEvent() const;
    bool CheckRect() const; // whether the own character stands in its area
    bool CheckRect(const Rect& other) const;
    void OnPlayMapEvent() const; // the NPC at a dungeon's exit appears
};
