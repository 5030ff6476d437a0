#pragma once
#include "ground/core/NamedEnum.h"

/// The kind of layer on which a piece of furniture can be placed (see FurniData).
NAMED_ENUM(eFurnitureLayer, int, Rug = 1, Wall, Curtain, Floor, Ceiling)

/// The layers of a house on which things are placed. Furniture of the kind Floor can be on any of the three floor
/// layers.
NAMED_ENUM(HousingLayerType, int, None = -1, Rug, Wall, Curtain, BackFloor, MidFloor, FrontFloor, Ceiling)
inline constexpr int HousingLayerCount = 7;

enum class eFurnitureType : int { Decoration, Furniture, Pet, LayerNode };
