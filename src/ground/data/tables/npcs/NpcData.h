#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/npcs/eNPCEventType.h"

#include <array>

/// An NPC: the first lines of its talks, and up to four functions, each with the first line of a talk.
struct NpcData {
    int No;
    std::string icon;
    int BaseTalkID, MainTalkID, QuestTalkID; // the greeting, and the talks behind the buttons "Talk" and "Quests"
    int EventType1, TypeID1, EventType2, TypeID2, EventType3, TypeID3, EventType4, TypeID4;
    int sound_id; // id of a sound condition
    COLUMNS(No, icon, BaseTalkID, MainTalkID, QuestTalkID, EventType1, TypeID1, EventType2, TypeID2, EventType3,
            TypeID3, EventType4, TypeID4, sound_id)

    eNPCEventType eEventType1() const { return eNPCEventType{EventType1}; }
    eNPCEventType eEventType2() const { return eNPCEventType{EventType2}; }
    eNPCEventType eEventType3() const { return eNPCEventType{EventType3}; }
    eNPCEventType eEventType4() const { return eNPCEventType{EventType4}; }

    // Return all four, including unused ones.
    std::array<eNPCEventType, 4> GetEventTypeArr() const {
        return {eEventType1(), eEventType2(), eEventType3(), eEventType4()};
    }
    std::array<eNPCEventType, 4> GetEventTypes() const { return GetEventTypeArr(); }
    std::array<int, 4> GetEventTalkIDs() const { return {TypeID1, TypeID2, TypeID3, TypeID4}; }

    bool IsNightmareNPC() const {
        using enum eNPCEventType;
        for (const eNPCEventType type : GetEventTypes())
            if (type == NIGHTMARE_QUEST_BLACK || type == NIGHTMARE_QUEST_WHITE) return true;
        return false;
    }
};
