#pragma once
#include "engine/Vector.h"
#include "ground/data/tables/maps/MapATR.h"

#include <optional>
#include <vector>

struct MapNodeLeap;

// What stands on the current map.

/// Runs all that this area of the world overlaps: portals, people, places to gather. Tells whether there was any.
bool ProcessMapEventDic(Rect hitbox); // game/travel
/// Has the hero met by the person whom he was led to, and by nobody and nothing else that is there.
void MeetPerson(int npcId);          // game/travel
std::vector<Vector2> PortalPlaces(); // game/travel: in the world
void RefreshPortals();               // game/travel: after progress in the portal quests
/// The tile where the next goal of a way is now; (-1, -1) if it isn't there.
MapCell GetMapXY(const MapNodeLeap& leap); // game/travel
/// How far from the left a person stands now, in the world.
std::optional<float> PlaceOfPerson(int npcId); // game/travel
