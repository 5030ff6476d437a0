#pragma once
#include "engine/Component.h"
#include "ground/data/tables/housing/FurnitureAppearanceData.h"

struct StageFOM;
struct StagePAL_AniCircle;
struct StagePAL_AniGroup;
struct StagePAL_Tile;

/// Sits on a piece of a furniture's drawing and holds its row. Whoever arranges pieces by hand reads the row back from
/// what stands there.
class OrvaneResourceData : public Component {
public:
    FurnitureResourceData res{};
    std::vector<std::string> groupAniSpriteList; // an animation's sprites, in order

    /// As for an object of a map, which has one of the three.
    void Init(const StageFOM& fom, const StagePAL_Tile* tile, const StagePAL_AniCircle* circle,
              const StagePAL_AniGroup* group);
    /// False if the object lacks what its row needs.
    bool RefreshValues();
};
