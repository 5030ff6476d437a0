#pragma once
#include "engine/Vector.h"

enum class eEventSubType : int;
struct MAPDATA;
struct MAPEVENT;

enum class eNpcMapEventPlayType : int { NONE = 0, DUNGEON_EXIT_NPC = 1 };

/// The conditions of the map event that placed an NPC.
struct NpcMapEventData {
    NpcMapEventData(const MAPEVENT& mapEvent, const MAPDATA& map);

    const MAPEVENT* mapEvent;
    Rect npcEvtRect; // in world units
    eNpcMapEventPlayType NpcEvtPlayType = eNpcMapEventPlayType::NONE;
    bool isExistObjectImg; // whether the NPC has a body
    eEventSubType evtSubType;

    /// Whether the talk can start now. If the hero's level, gender or job is wrong, tells the player so.
    bool CheckRequireMapEvent() const;
    bool CheckRect() const; // whether the hero is in the NPC's area
    bool CheckRect(const Rect& other) const;
    void OnPlayMapEvent() const; // for the NPC at a dungeon's exit: hides the dungeon's display
};
