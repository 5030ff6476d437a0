#pragma once
#include "ground/core/FromGame.h"
#include "ground/core/Occasion.h"

#include <vector>

class LoadRequest;
struct MAPDATA;

// What a map's change asks of those who live there.

/// The models of its people, which are read while the stage is built.
inline constinit FromGame<std::vector<LoadRequest>(const MAPDATA& map)> ReadPeople;
// Once the stage stands: first he comes, then they.
inline constinit FromGame<void()> PlaceOwnCharacter;
inline constinit FromGame<void(const MAPDATA* map)> PlaceMonsters;
/// The field is torn down. The own character goes only if asked for.
inline constinit Occasion<bool /*own, too*/> OnFieldCleared;
