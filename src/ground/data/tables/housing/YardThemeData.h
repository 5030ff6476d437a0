#pragma once
#include "ground/data/db/Record.h"

/// A look of a yard.
struct YardThemeData {
    int id;
    std::string resource, groundTextureName, walkingBlockTextureName;
    ALL_COLUMNS(id, resource, groundTextureName, walkingBlockTextureName)
};
