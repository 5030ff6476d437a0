#pragma once
#include "engine/Component.h"
#include "ground/data/tables/housing/FurnitureAppearanceData.h"

struct StageFOM;
struct StagePAL_AniCircle;
struct StagePAL_AniGroup;
struct StagePAL_Tile;

/// Holds the table row for a piece of a furniture's drawing. Tools for arranging pieces manually use RefreshValues() to
/// update the row from the object.
class OrvaneResourceData : public Component {
public:
    FurnitureResourceData res{};
    std::vector<std::string> groupAniSpriteList; // the sprites of an animation, in order

    /// For objects that come from a map; exactly one of tile, circle and group is set.
    void Init(const StageFOM& fom, const StagePAL_Tile* tile, const StagePAL_AniCircle* circle,
              const StagePAL_AniGroup* group);
    /// Returns false if the object lacks something that its row needs.
    bool RefreshValues();
};
