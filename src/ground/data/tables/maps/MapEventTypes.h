#pragma once
#include "ground/data/tables/sets/MapEventRequirements.h" // eMapEventRequireWhen, eMapEventReqCharClass

// The kinds of map event, and of what they require.

enum class eMAPEVENTType : int {
    EMPTY = 0, NPC = 1, QUEST = 2, PORTAL = 3, UI = 4, MON = 5, GATHERING = 7, BGM = 9, TELEPORT = 13,
    EVENTDUNGEON = 14, PVPREVIVAL = 15,
};

/// Whether running an event executes it, or decides if it is seen.
enum class eEventSubType : int { EXEC_USER = 0, VISIBLE_USER = 1 };

enum class eMapEventRequireType : int {
    NONE = 0, CHAR = 1, ITEM = 2, QUEST = 3, TICKET = 4, FIELD = 5, MONSTER = 6, WHEN = 7, TUTORIAL = 8,
};

// A requirement's Id, by its type.

/// Value1 is the name of an eMapEventReqCharClass, the gender, or the lowest level; Value2 the highest level.
enum class eMapEventRequireChar : int { NONE = 0, CLASS = 1, SEX = 2, LEVEL = 3 };
enum class eMapEventRequireItem : int { NONE = 0, HOLD = 1, COST = 2 };
/// The state of the quest Value1.
enum class eMapEventRequireQuest : int { NONE = 0, PROCESS = 1, FULLFILL_CONDITION = 2 };
enum class eMapEventRequireTicket : int { NONE = 0, COST = 1 };
enum class eMapEventRequireField : int { NONE = 0, VISIT = 1, SUCCESS = 2 };
/// Value2 kills of the monster Value1.
enum class eMapEventRequireMonster : int { NONE = 0, REMOVAL = 1 };
