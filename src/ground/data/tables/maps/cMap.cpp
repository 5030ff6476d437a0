/*
 * Converts pixel positions and areas to world units, and builds resource names. The rectangle
 * functions build on each other: an event's area is shifted to its linked map, spread around its
 * centre, then scaled and flipped.
 */
#include "ground/data/tables/maps/cMap.h"

#include "engine/Format.h"
#include "ground/data/tables/constants/GameLayers.h"
#include "ground/data/tables/maps/MAPEVENT.h"

#include <algorithm>

Vector3 cMap::ConvertMapXY(float x, float y, int mapID, int mapLink, const Constants::GameLayers* gameLayer) {
    const float offset = mapID * 32.f;
    // With mapLink 1, pixel (640, 320) of map 1 lands at x 6.4 + 32 = 38.4 and y -3.2. Any other
    // link stacks downwards.
    return {ConvertWorldPosition(x) + (mapLink == 1 ? offset : 0),
            ConvertWorldPosition(-y) - (mapLink == 1 ? 0 : offset), gameLayer->Zoffset};
}

Rect cMap::CreateRectFromBounds(int left, int right, int top, int bottom) {
    // A Rect starts at its lower edge, hence bottom. Left 100, right 300, top 50 and bottom 150
    // give x 1, y -1.5, width 2, height 1.
    return {left / 100.f, bottom / -100.f, (right - left) / 100.f, (bottom - top) / 100.f};
}

Rect cMap::CreateWorldRectFromRect(int centerX, int centerY, int leftLength, int rightLength, int upperLength,
                                   int downLength) {
    return CreateRectFromBounds(centerX - leftLength, centerX + rightLength, centerY - upperLength,
                                centerY + downLength);
}

Rect cMap::CreateRectFromMapEvent(const MAPEVENT& event, int mapWidth, int mapHeight, int mapLink) {
    // RectLeft and the others are distances from the event, so only its position needs shifting.
    const auto [dx, dy] = SegmentOffset(mapLink, event.MapID, mapWidth, mapHeight);
    const int x = event.PosX + dx, y = event.PosY + dy;
    return CreateWorldRectFromRect(x, y, event.RectLeft, event.RectRight, event.RectTop, event.RectBottom);
}

bool cMap::RectCollision(const Rect& a, const Rect& b) {
    const auto overlap = [](float a0, float a1, float b0, float b1) {
        // min and max put the ends in order, which allows for negative sizes.
        return std::min(a0, a1) < std::max(b0, b1) && std::min(b0, b1) < std::max(a0, a1);
    };
    return overlap(a.x, a.Right(), b.x, b.Right()) && overlap(a.y, a.Top(), b.y, b.Top());
}

std::string cMap::GetSpriteCol_MapBackgroundPath(std::string_view fileName) {
    return "BACKGROUND/" + std::string(fileName);
}

std::string cMap::GetSpriteCol_MapTilePath(int stage, eMapResourceType type) {
    // Stage 5 with Ani gives "Resources_Map/STAGE5TERRAIN/STAGE5TERRAIN_Ani".
    return Format("Resources_Map/STAGE{0}TERRAIN/{1}", stage, GetMapTilePathName(stage, type));
}

std::string cMap::GetMapTilePathName(int stage, eMapResourceType type) {
    return GetMapTilePathName(stage, TextOf(type));
}

std::string cMap::GetMapTilePathName(int stage, std::string_view typeText) {
    return Format("STAGE{0}TERRAIN_{1}", stage, typeText);
}

std::string cMap::GetSpriteName(std::string_view fileName) {
    return std::string(fileName.substr(0, fileName.find('.')));
}
