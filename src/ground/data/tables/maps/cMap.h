#pragma once
#include "engine/Vector.h"
#include "ground/core/NamedEnum.h"

#include <string>
#include <string_view>

struct MAPEVENT;
namespace Constants {
struct GameLayers;
}

/// Converts between the pixels of a map (y downwards), its tiles, and world units (y upwards, 100 pixels each). Also
/// builds the names of a stage's pictures.
namespace cMap {

inline constexpr int BaseTileWidth = 32, BaseTileHeight = 16;           // in pixels
inline constexpr float BaseTexelSize = 0.01f;                           // world units per pixel
inline constexpr float TileTexelWidth = 0.32f, TileTexelHeight = 0.16f; // in world units
inline constexpr float TileOriginX = 0.16f, TileOriginY = -0.08f;       // from a tile's corner to its centre
inline constexpr std::string_view MapResourcePath = "/Map/";

NAMED_ENUM(eMapResourceType, int, Normal = 0, Ani = 1, Gray = 2, Transparent = 3)

constexpr float ConvertWorldPosition(float point) { return point * BaseTexelSize; }
// Convert a number of tiles to world units.
constexpr float GetWorldPosX(int n) { return ConvertWorldPosition(n * BaseTileWidth); }
constexpr float GetWorldPosY(int n) { return ConvertWorldPosition(n * BaseTileHeight); }
constexpr float GetWorldPosHalfX(int n) { return GetWorldPosX(n) / 2; }
constexpr float GetWorldPosHalfY(int n) { return GetWorldPosY(n) / 2; }
// The tile that contains a pixel.
constexpr int GetMapTileX(int x) { return x / BaseTileWidth; }
constexpr int GetMapTileY(int y) { return y / BaseTileHeight; }

/// The offset of one of the linked maps to the right and down, in the same unit as `width` and `height`.
constexpr std::pair<int, int> SegmentOffset(int mapLink, int segment, int width, int height) {
    return {mapLink == 1 ? segment * width : 0, mapLink == 2 ? segment * height : 0};
}

/// Converts a pixel of a linked map to a world position, at the layer's depth. Linked maps are 32 world units apart
/// here.
Vector3 ConvertMapXY(float x, float y, int mapID, int mapLink, const Constants::GameLayers* gameLayer);
constexpr Vector3 MapToWorldCoord(Vector2 mapCoord, float z) { return {mapCoord.x / 100, -mapCoord.y / 100, z}; }
constexpr Vector2 WorldToMapCoord(Vector3 worldCoord) { return {worldCoord.x * 100, worldCoord.y * -100}; }

// Create world rectangles from pixels.
Rect CreateWorldRectFromRect(int centerX, int centerY, int leftLength, int rightLength, int upperLength,
                             int downLength);
Rect CreateRectFromBounds(int left, int right, int top, int bottom);
/// The trigger area of an event. `mapWidth` and `mapHeight` are those of one linked map.
Rect CreateRectFromMapEvent(const MAPEVENT& event, int mapWidth, int mapHeight, int mapLink);
/// Whether the rectangles overlap; touching isn't enough. With a negative width or height, a rectangle extends to the
/// other side.
bool RectCollision(const Rect& a, const Rect& b);

std::string GetSpriteCol_MapBackgroundPath(std::string_view fileName);
std::string GetSpriteCol_MapTilePath(int stage, eMapResourceType type);
std::string GetMapTilePathName(int stage, eMapResourceType type); // "STAGE5TERRAIN_Ani"
std::string GetMapTilePathName(int stage, std::string_view typeText);
/// The part before the first '.', or the whole name if there is none.
std::string GetSpriteName(std::string_view fileName);

} // namespace cMap
