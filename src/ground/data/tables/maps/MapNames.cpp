/*
 * Turns numbers into names to show, taking those of maps from MapDataManager and those of other
 * places from blocks of consecutive text ids.
 */
#include "ground/data/tables/maps/MapNames.h"

#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/texts/cText.h"

std::string CommonUtil::MapNameOf(int mapIndex) {
    const MAPDATA* map = mapIndex ? MapDataManager::Instance()->GetMAPDataByMapIndex(mapIndex) : nullptr;
    return map ? map->Name : "";
}

std::string CommonUtil::GetSpecialDropMapText(int index) {
    static constexpr struct {
        int first, last, firstText;
    } Places[] = {
        {50000, 50012, 262454}, {50013, 50016, 262481}, {50017, 50022, 263073},
        {50023, 50026, 263557}, {50028, 50031, 263898}, {50032, 50036, 269486},
        {50037, 50037, 263986}, {50038, 50050, 269794}, {50051, 50060, 264172},
    };
    // 50014 lies in the second range, so its text id is 262481 + 1 = 262482; 50027 lies in none.
    for (const auto& [first, last, firstText] : Places)
        if (index >= first && index <= last) return cText::GetText(firstText + index - first);
    return {};
}
