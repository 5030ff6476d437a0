#pragma once
#include "engine/Vector.h"
#include "ground/data/tables/maps/MapATR.h"

#include <optional>
#include <vector>

struct MapNodeLeap;

// Portals, NPCs and other things on the current map.

/// Runs the events that overlap this area (in world units), such as portals and NPCs, or starts gathering there.
/// Returns whether an event ran.
bool ProcessMapEventDic(Rect hitbox); // game/travel
/// Starts only this NPC's event, even if other events are in the same place. Used when the hero was led to the NPC.
void MeetPerson(int npcId);          // game/travel
std::vector<Vector2> PortalPlaces(); // game/travel: in world units
void RefreshPortals();               // game/travel: call after progress in the portal quests
/// The tile of a route's next target, or (-1, -1) if the target isn't on the map at the moment.
MapCell GetMapXY(const MapNodeLeap& leap); // game/travel
/// The current x position of an NPC, in world units.
std::optional<float> PlaceOfPerson(int npcId); // game/travel
