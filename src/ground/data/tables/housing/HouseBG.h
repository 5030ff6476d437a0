#pragma once
#include "ground/data/db/Record.h"

/// A background for a house.
struct HouseBG {
    int id, icon;
    std::string name;
    int name_id, desc_id, _get_desc_id;
    int resource_groupID; // group of the background's layers
    ALL_COLUMNS(id, icon, name, name_id, desc_id, _get_desc_id, resource_groupID)
};

/// One layer of a background.
struct HouseBGData {
    int id, groupID;
    float fX, fY;           // in pixels, y downwards
    float fDX, fDY;         // movement relative to the camera
    float fFlowDX, fFlowDY; // constant movement of its own
    float fScaleX, fScaleY;
    int iLightMap; // 1: drawn with additive blending
    std::string fileName;
    ALL_COLUMNS(id, groupID, fX, fY, fDX, fDY, fFlowDX, fFlowDY, fScaleX, fScaleY, iLightMap, fileName)
};
