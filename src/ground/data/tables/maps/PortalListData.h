#pragma once
#include "ground/data/db/Record.h"

/// Where a town warp or a warp item leads.
struct PortalListData {
    int id;
    int map_index; // where it is offered; 0 for warp items
    int level_limit;
    int target_map_index, target_map_x, target_map_y;
    int price;
    int portal_lid;
    NAMED_COLUMNS("id, map_index, level_limit, target_map_index, target_map_x, target_map_y, price, portal_name_id", id,
                  map_index, level_limit, target_map_index, target_map_x, target_map_y, price, portal_lid)

    std::string PortalName; // the text of `portal_lid`, once the manager has it

    int PortalLID() const { return portal_lid; }
};
