#pragma once
#include "engine/Vector.h"
#include "ground/data/db/Record.h"
#include "ground/data/tables/maps/MapEventTypes.h"

#include <vector>

class DataRow;

/// One condition of a map event. The meaning of Id and the values depends on the type: see MapEventTypes.h.
struct MAPEVENT_REQUIRE {
    eMapEventRequireType Type = eMapEventRequireType::NONE;
    int Id = 0;
    std::string Value1, Value2;
    bool operator==(const MAPEVENT_REQUIRE&) const = default;
};

/// Something on a map that the player can encounter: an NPC, a portal, a gathering point, a zone with its own music.
struct MAPEVENT {
    int No;
    int StageID, MapGroupID;
    int MapID; // which of the linked maps
    int PosX, PosY;
    int RectLeft, RectTop, RectRight, RectBottom; // size of the trigger area in each direction
    int ObjectImage;                              // id in GlobalMobData; 0: invisible
    int EventType;
    int EventTypeID; // id of the NPC, EVENTPORTAL or CollectData; for BGM, of the sound condition
    int EventSubType;
    int ObjectTerrain; // for a portal: its step in the portal quests
    int ObjectFlip;    // for a portal: number of the hidden quest that unlocks it, 1 to 32; 0: none
    int Icon, Icon_Index, Ind_Num, Fx_id, Portal_Time_Count;
    /// The first requirement of type NONE ends the list.
    std::vector<MAPEVENT_REQUIRE> RequireDataList = std::vector<MAPEVENT_REQUIRE>(4);
    NAMED_COLUMNS(
        "No,StageID,MapGroupID,MapID,PosX,PosY,RectLeft,RectTop,RectRight,RectBottom,ObjectImage,EventType,"
        "EventTypeID,EventSubType,ObjectTerrain,ObjectFlip,Icon,Icon_Index,Ind_Num,Fx_id,Portal_Time_Count,"
        "Require1_Type,Require1_ID,Require1_Value1,Require1_Value2,"
        "Require2_Type,Require2_ID,Require2_Value1,Require2_Value2,"
        "Require3_Type,Require3_ID,Require3_Value1,Require3_Value2,"
        "Require4_Type,Require4_ID,Require4_Value1,Require4_Value2",
        No, StageID, MapGroupID, MapID, PosX, PosY, RectLeft, RectTop, RectRight, RectBottom, ObjectImage, EventType,
        EventTypeID, EventSubType, ObjectTerrain, ObjectFlip, Icon, Icon_Index, Ind_Num, Fx_id, Portal_Time_Count,
        RequireDataList[0].Type, RequireDataList[0].Id, RequireDataList[0].Value1, RequireDataList[0].Value2,
        RequireDataList[1].Type, RequireDataList[1].Id, RequireDataList[1].Value1, RequireDataList[1].Value2,
        RequireDataList[2].Type, RequireDataList[2].Id, RequireDataList[2].Value1, RequireDataList[2].Value2,
        RequireDataList[3].Type, RequireDataList[3].Id, RequireDataList[3].Value1, RequireDataList[3].Value2)

    Rect CollisionWorldRect; // trigger area in world units; set by MapDataManager

    int MapIndex() const { return StageID * 100 + MapGroupID; }
    eMAPEVENTType eEventType() const { return static_cast<eMAPEVENTType>(EventType); }
    eEventSubType eventSubType() const { return static_cast<eEventSubType>(EventSubType); }
    std::string ToString() const { return "No[" + std::to_string(No) + "],"; }

    static MAPEVENT_REQUIRE GetRequireData(eMapEventRequireType type, int id, std::string value1, std::string value2) {
        return {type, id, std::move(value1), std::move(value2)};
    }
    /// Fills the event from a row by column names, with nine requirements.
    void Parse(const DataRow& row);
};
