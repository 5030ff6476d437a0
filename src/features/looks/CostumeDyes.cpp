#include "features/looks/CostumeDyes.h"

#include "ground/data/tables/monsters/GlobalMobDataManager.h"

#include <cstdio>

Color SwatchOf(int16_t dye) {
    const GlobalMobData* record = GlobalMobDataManager::Instance()->GetMobDataByNo(dye, {});
    unsigned r, g, b;
    if (!record || std::sscanf(record->ImageResource.c_str(), "%3u ,%3u ,%3u", &r, &g, &b) != 3) return {1, 1, 1, 1};
    return {r / 255.f, g / 255.f, b / 255.f, 1};
}
