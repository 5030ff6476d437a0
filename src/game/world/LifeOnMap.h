#pragma once
#include "ground/core/Occasion.h"

#include <vector>

class LoadRequest;
struct MAPDATA;

// What a map's change asks of those who live there.

/// The models of its people, which are read while the stage is built.
std::vector<LoadRequest> ReadPeople(const MAPDATA& map); // game/npc
// Once the stage stands: first he comes, then they.
void PlaceOwnCharacter();               // game/character
void PlaceMonsters(const MAPDATA* map); // game/monster
/// The field is torn down. The own character goes only if asked for.
inline constinit Occasion<bool /*own, too*/> OnFieldCleared;
