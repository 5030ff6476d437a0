#pragma once
#include "sample/server/dungeon/PartyRuns.h"

/// Where items and pets are found: their rows list up to five maps each.
namespace Finds {

template <class ItemOrPet>
bool IsAt(const ItemOrPet& row, int map) {
    const int places[] = {row.drop_map_index1, row.drop_map_index2, row.drop_map_index3, row.drop_map_index4,
                          row.drop_map_index5};
    return std::ranges::count(places, map) > 0;
}

/// Whether the item comes from gathering or fishing. Monsters never drop those.
template <class Item>
bool IsGathered(const Item& row) {
    constexpr int gathering = 50013, fishing = 50014;
    return row.drop_map_index1 == gathering || row.drop_map_index1 == fishing;
}

/// The map whose items a dungeon drops at all its stages: from its drop list, or else its own.
inline int PlaceOf(const DungeonData& dungeon) {
    return dungeon.drop_list_id ? dungeon.drop_list_id : dungeon.map_index;
}

/// The map whose items drop where the user is fighting.
inline int PlaceOf(User& user) {
    const PartyRun* run = PartyRun::Find(user);
    return run && run->isPlaying ? PlaceOf(run->dungeon) : PlayedBy(user).map;
}

} // namespace Finds
