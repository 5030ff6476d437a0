#pragma once
#include "ground/data/db/Record.h"

/// The destination of a town warp or a warp item.
struct PortalListData {
    int id;
    int map_index; // the map that offers the warp; 0 for warp items
    int level_limit;
    int target_map_index, target_map_x, target_map_y;
    int price;
    int portal_lid;
    NAMED_COLUMNS("id, map_index, level_limit, target_map_index, target_map_x, target_map_y, price, portal_name_id", id,
                  map_index, level_limit, target_map_index, target_map_x, target_map_y, price, portal_lid)

    std::string PortalName; // the text with the id `portal_lid`; set by the manager

    int PortalLID() const { return portal_lid; }
};
