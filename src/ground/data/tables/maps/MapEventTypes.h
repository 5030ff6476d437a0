#pragma once
#include "ground/data/tables/sets/MapEventRequirements.h" // eMapEventRequireWhen, eMapEventReqCharClass

// The types of map events and of their requirements.

enum class eMAPEVENTType : int {
    EMPTY = 0, NPC = 1, QUEST = 2, PORTAL = 3, UI = 4, MON = 5, GATHERING = 7, BGM = 9, TELEPORT = 13,
    EVENTDUNGEON = 14, PVPREVIVAL = 15,
};

/// Whether the event's requirements must be met to execute it, or to see it.
enum class eEventSubType : int { EXEC_USER = 0, VISIBLE_USER = 1 };

enum class eMapEventRequireType : int {
    NONE = 0, CHAR = 1, ITEM = 2, QUEST = 3, TICKET = 4, FIELD = 5, MONSTER = 6, WHEN = 7, TUTORIAL = 8,
};

// The meaning of a requirement's Id, depending on its type.

/// Value1 is the name of an eMapEventReqCharClass, the gender, or the minimum level; Value2 is the maximum level.
enum class eMapEventRequireChar : int { NONE = 0, CLASS = 1, SEX = 2, LEVEL = 3 };
enum class eMapEventRequireItem : int { NONE = 0, HOLD = 1, COST = 2 };
/// The required state of the quest Value1.
enum class eMapEventRequireQuest : int { NONE = 0, PROCESS = 1, FULLFILL_CONDITION = 2 };
enum class eMapEventRequireTicket : int { NONE = 0, COST = 1 };
enum class eMapEventRequireField : int { NONE = 0, VISIT = 1, SUCCESS = 2 };
/// The player must have killed Value2 monsters of the kind Value1.
enum class eMapEventRequireMonster : int { NONE = 0, REMOVAL = 1 };
