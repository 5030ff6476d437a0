#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/texts/cText.h"

/// A map's position on the world map, and the linked maps that it consists of.
struct WORLD_MAP_GROUP {
    int No;
    std::string name; // not shown
    int Lid;
    int Stage, Map_Group;
    int Stage_Group; // chapter of the world map
    int PosX, PosY;
    int World_Stage, Map_Order; // the map's group on the world map, and its position in the group
    int Visible;                // 0: not on the world map
    int Field_Icon;             // style of the group's button if this map leads the group; otherwise 0
    int Map_Index;              // only stored; look-ups use MapIndex()
    bool Visible_NPC, Visible_Mail, Pos_Party, Pos_Portal, Pos_Save, Pos_NPC, Pos_Mail;
    int Map_Width_Size, Map_Height_Size; // size of one linked map
    int Map_Count;                       // 0: this row doesn't change the map
    int Map_Link;                        // 1 side by side, 2 stacked
    ALL_COLUMNS(No, name, Lid, Stage, Map_Group, Stage_Group, PosX, PosY, World_Stage, Map_Order, Visible, Field_Icon,
                Map_Index, Visible_NPC, Visible_Mail, Pos_Party, Pos_Portal, Pos_Save, Pos_NPC, Pos_Mail,
                Map_Width_Size, Map_Height_Size, Map_Count, Map_Link)

    int MapIndex() const { return Stage * 100 + Map_Group; }
    std::string Name() const { return cText::GetText(Lid); }
};
