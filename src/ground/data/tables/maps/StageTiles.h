#pragma once
#include "engine/Format.h"
#include "ground/data/db/Record.h"

#include <vector>

// The rows of the tile data base: four palettes for each stage resource, three tables for each map resource.

/// A plain tile.
struct StagePAL_Tile {
    int TileID, GraysAlpha;
    std::string FileName;
    int SpriteID = -1; // in the stage's sprite collection; -1: none
    COLUMNS(TileID, GraysAlpha, SpriteID)
    static std::string TableName(int stage) { return Format("StagePAL_Tile_{0}", stage); }
};

/// An animated tile.
struct StagePAL_AniGroup {
    int TileID;
    std::string FileName;
    int SpriteID = -1; // an animation clip; -1: none
    int GraysAlpha;
    COLUMNS(TileID, SpriteID, GraysAlpha)
    static std::string TableName(int stage) { return Format("StagePAL_AniGroup_{0}", stage); }
};

/// A frame of an animated tile.
struct StagePAL_Ani {
    int StageIndex, AniGroupTileID, temp1;
    std::string FileName;
    std::vector<uint8_t> tempBytes;
    COLUMNS(StageIndex, AniGroupTileID, temp1, FileName, tempBytes)
    static std::string TableName(int stage) { return Format("StagePAL_Ani_{0}", stage); }
};

/// A tile that rotates.
struct StagePAL_AniCircle {
    int TileID;
    float aniTemp1, aniTemp2; // how it rotates
    int GraysAlpha;
    std::string FileName;
    int SpriteID = -1;
    COLUMNS(TileID, aniTemp1, aniTemp2, GraysAlpha, SpriteID)
    static std::string TableName(int stage) { return Format("StagePAL_AniCircle_{0}", stage); }
};

enum class eBGSpriteType : int { Opaque = 16, Transparent = 32, LightMap = 48 };

/// A picture behind or before the tiles.
struct StageBGI {
    float fX, fY;
    float fSX, fSY;
    float fDX, fDY;                   // how it scrolls with the camera
    float fFlowDX, fFlowDY;           // how it drifts
    float fRotateStepX, fRotateStepY; // how far apart it repeats; 0: not at all
    float fScaleX, fScaleY;
    int iLightMap;
    int iTempValue; // 10 to 19: behind the tiles
    std::string BGFileName;
    int16_t texSizeX = -1, texSizeY = -1;
    int SpriteType = -1;
    COLUMNS(fX, fY, fSX, fSY, fDX, fDY, fFlowDX, fFlowDY, fRotateStepX, fRotateStepY, fScaleX, fScaleY, iLightMap,
            iTempValue, BGFileName, texSizeX, texSizeY, SpriteType)
    static std::string TableName(int stage, int group) { return Format("StageBGI_{0}-{1}", stage, group); }

    static StageBGI Clone(const StageBGI& origin) { return origin; }
    eBGSpriteType GetBGSpriteType() const;
    std::string ToString() const; // a line a field
};

/// A placed tile.
struct StageFOM {
    int StageNumber; // which of the linked maps
    int LayerIndex;
    int TileID;
    int tempZPos;
    float XPos, YPos;     // pixels
    float XScale, YScale; // negative: mirrored
    /// The palette (1 plain, 2 animated, 4 rotating) plus the sprite collection (0x10, 0x20, 0x40); 0: skipped.
    int Type;
    COLUMNS(StageNumber, LayerIndex, TileID, tempZPos, XPos, YPos, XScale, YScale, Type)
    static std::string TableName(int stage, int group) { return Format("StageFOM_{0}-{1}", stage, group); }
};

/// What a tile is to those who walk on it.
struct StageATR {
    int StageNumber; // which of the linked maps
    int TileX, TileY;
    std::vector<uint8_t> ATR; // data, line, key and end line of a MapATR
    COLUMNS(StageNumber, TileX, TileY, ATR)
    static std::string TableName(int stage, int group) { return Format("StageATR_{0}-{1}", stage, group); }
};
