#pragma once
#include "ground/data/db/Record.h"

/// How a crop is drawn.
struct CropsAppearanceData {
    int id;
    std::string resource1, resource2, resource3;
    float frameData;
    ALL_COLUMNS(id, resource1, resource2, resource3, frameData)
};
