#pragma once
#include "ground/data/db/Record.h"

/// A skin for the house. The texture names are sprites in the collection `resource`.
struct HouseThemeData {
    int id, icon, name_id, desc_id, get_desc_id;
    std::string resource;
    std::string wallTileTextureName, floorTileTextureName, floorSubTileTextureName; // Sub: for the veranda and the roof
    std::string floorFoundationTextureName, floorFoundationSubTextureName;
    std::string ladderUpperFloorTextureName, ladderTopTextureName, ladderMiddleTextureName, ladderBottomTextureName;
    std::string wallTextureName, mainDoorTextureName, subDoorTextureName;
    float ladderOffset;
    int sound_group_id;
    COLUMNS(id, icon, name_id, desc_id, get_desc_id, resource, wallTileTextureName, floorTileTextureName,
            floorSubTileTextureName, floorFoundationTextureName, floorFoundationSubTextureName,
            ladderUpperFloorTextureName, ladderTopTextureName, ladderMiddleTextureName, ladderBottomTextureName,
            wallTextureName, mainDoorTextureName, subDoorTextureName, ladderOffset, sound_group_id)
};
