#pragma once
#include "ground/data/db/Record.h"

/// The appearance of a yard.
struct YardThemeData {
    int id;
    std::string resource, groundTextureName, walkingBlockTextureName;
    ALL_COLUMNS(id, resource, groundTextureName, walkingBlockTextureName)
};
