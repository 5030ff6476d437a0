#include "game/gathering/PointPlacement.h"

#include "ground/data/grid/ATRGrid.h"
#include "ground/data/grid/MapGrid.h"
#include "ground/data/grid/TileAttributes.h"

#include <algorithm>
#include <cmath>
#include <optional>

static constexpr float PortalDistance = 1.05f, Lift = 0.3f;

TILEATR PointPlacement::TileAt(Vector2 at, int columns, int rows) const {
    return TILEATR{tiles(static_cast<int>(at.x / MapGrid::tileWidth) + columns,
                         static_cast<int>(-at.y / MapGrid::tileHeight) + rows)};
}

std::optional<Vector2> PointPlacement::Search(float x, int direction) const {
    // the place always moves in the same direction, so the loop ends at the edge of the map at the latest
    while (true) {
        const Vector2 at{x, groundAt(x)};
        const TILEATR tile = TileAt(at);
        if (x < 0 || tile == TILEATR::None || tile == TILEATR::RightWall || tile == TILEATR::LeftWall) return {};

        const auto portal = std::ranges::find_if(portals, [&](Vector2 each) {
            return std::abs(at.y - each.y) < 0.5f && std::abs(at.x - each.x) < PortalDistance * 0.95f;
        });
        bool climbs = false;
        for (const int row : {-3, 3})
            for (const int column : {-2, -1, 0, 1, 2}) {
                const TILEATR near = TileAt(at, column, row);
                climbs |= near == TILEATR::Rope || near == TILEATR::Ladder;
            }
        if (portal != portals.end()) x = portal->x + static_cast<float>(direction) * PortalDistance;
        else if (climbs) x += static_cast<float>(direction) * MapGrid::tileWidth * 3;
        else return at;
    }
}

Vector2 PointPlacement::Near(float x) const {
    auto found = Search(x, -1);
    if (!found) found = Search(x, 1);
    return found.value_or(Vector2{x, groundAt(x)}) + Vector2{0, Lift};
}
