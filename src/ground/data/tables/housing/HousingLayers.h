#pragma once
#include "ground/core/NamedEnum.h"

/// The kind of layer that a piece of furniture belongs to (FurniData).
NAMED_ENUM(eFurnitureLayer, int, Rug = 1, Wall, Curtain, Floor, Ceiling)

/// The layers on which things stand in a house. Something for the floor may stand on any of the three floors.
NAMED_ENUM(HousingLayerType, int, None = -1, Rug, Wall, Curtain, BackFloor, MidFloor, FrontFloor, Ceiling)
inline constexpr int HousingLayerCount = 7;

enum class eFurnitureType : int { Decoration, Furniture, Pet, LayerNode };
