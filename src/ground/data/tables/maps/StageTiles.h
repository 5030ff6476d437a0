#pragma once
#include "engine/Format.h"
#include "ground/data/db/Record.h"

#include <vector>

// Rows of the tile database. It has four palettes for each stage resource and three tables for each map resource.

/// A plain tile.
struct StagePAL_Tile {
    int TileID, GraysAlpha;
    std::string FileName;
    int SpriteID = -1; // number in the stage's sprite collection; -1: none
    COLUMNS(TileID, GraysAlpha, SpriteID)
    static std::string TableName(int stage) { return Format("StagePAL_Tile_{0}", stage); }
};

/// An animated tile.
struct StagePAL_AniGroup {
    int TileID;
    std::string FileName;
    int SpriteID = -1; // number of an animation clip; -1: none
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
    float aniTemp1, aniTemp2; // speedRotate and speedScale of the RotateAnimation
    int GraysAlpha;
    std::string FileName;
    int SpriteID = -1;
    COLUMNS(TileID, aniTemp1, aniTemp2, GraysAlpha, SpriteID)
    static std::string TableName(int stage) { return Format("StagePAL_AniCircle_{0}", stage); }
};

enum class eBGSpriteType : int { Opaque = 16, Transparent = 32, LightMap = 48 };

/// A picture behind or in front of the tiles.
struct StageBGI {
    float fX, fY;
    float fSX, fSY;
    float fDX, fDY;                   // scrolling relative to the camera
    float fFlowDX, fFlowDY;           // constant movement of its own
    float fRotateStepX, fRotateStepY; // distance between repetitions; 0: isn't repeated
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
    std::string ToString() const; // one line per field
};

/// A placed tile.
struct StageFOM {
    int StageNumber; // which of the linked maps
    int LayerIndex;
    int TileID;
    int tempZPos;
    float XPos, YPos;     // in pixels
    float XScale, YScale; // negative: mirrored
    /// The palette (1 plain, 2 animated, 4 rotating) plus the sprite collection (0x10 opaque, 0x20 transparent, 0x40
    /// grey). 0: the tile is skipped.
    int Type;
    COLUMNS(StageNumber, LayerIndex, TileID, tempZPos, XPos, YPos, XScale, YScale, Type)
    static std::string TableName(int stage, int group) { return Format("StageFOM_{0}-{1}", stage, group); }
};

/// What a tile means for walking characters.
struct StageATR {
    int StageNumber; // which of the linked maps
    int TileX, TileY;
    std::vector<uint8_t> ATR; // data, line, key and end line of a MapATR
    COLUMNS(StageNumber, TileX, TileY, ATR)
    static std::string TableName(int stage, int group) { return Format("StageATR_{0}-{1}", stage, group); }
};
