#pragma once
#include "ground/data/db/Record.h"

/// What can be seen behind a house.
struct HouseBG {
    int id, icon;
    std::string name;
    int name_id, desc_id, _get_desc_id;
    int resource_groupID; // of its layers
    ALL_COLUMNS(id, icon, name, name_id, desc_id, _get_desc_id, resource_groupID)
};

/// One layer of that.
struct HouseBGData {
    int id, groupID;
    float fX, fY;           // pixels, y downwards
    float fDX, fDY;         // how it moves against the camera
    float fFlowDX, fFlowDY; // and by itself
    float fScaleX, fScaleY;
    int iLightMap; // 1: it adds light
    std::string fileName;
    ALL_COLUMNS(id, groupID, fX, fY, fDX, fDY, fFlowDX, fFlowDY, fScaleX, fScaleY, iLightMap, fileName)
};
