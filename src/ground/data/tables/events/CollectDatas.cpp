/*
 * Converts a stored gathering row into the form that the game uses: text ids become text,
 * milliseconds become seconds, and a map index becomes a map pointer.
 */
#include "ground/data/tables/events/CollectDatas.h"

#include "ground/core/Debugs.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/texts/cText.h"

// Members are initialised in the order of their declaration. GetResPath reads gatherType and, for
// its error message, id, so both must stay declared before resPath. The map index holds two
// numbers: 1203 is split into 12 and 3.
CollectDatas::CollectDatas(const CollectData& row)
    : id(row.collect_id), name(cText::GetText(row.collect_name_id)), gatherType(eGatherType(row.collect_type)),
      castTime(row.collect_cast_time * 0.001f),
      mapData(MapDataManager::Instance()->GetMAPData(row.collect_map_index / 100, row.collect_map_index % 100, [] {})),
      NeedCollectItem(row.need_collect_item), BehemothMapIndex(row.behemoth_map_index),
      resPath(GetResPath()), dropIndexes{row.get_drop_id, row.get_drop_id1, row.get_drop_id2, row.get_drop_id3,
                                         row.get_drop_id4} {}

// Counts the used drop entries, one slot for each; an id that is listed twice counts twice.
int CollectDatas::UseInventorySlotCount() const {
    return static_cast<int>(std::ranges::count_if(dropIndexes, [](int drop) { return drop != 0; }));
}

std::string CollectDatas::GetResPath() const {
    switch (gatherType) {
    case eGatherType::Fishing: return Constants::GahteringFishingPath;
    case eGatherType::Mining: return Constants::GatheringMiningPath;
    case eGatherType::Logging: return Constants::GatheringLoggingPath;
    case eGatherType::Herb: return Constants::GatheringHerbPath;
    case eGatherType::Digging: return Constants::GatheringDiggingPath;
    case eGatherType::Drill: return Constants::GatheringDrillPath;
    default:
        Debugs::LogErrorFormat("Unknown GatherType. (CollectData.ID = {0}, CollectData.collect_type = {1})", id,
                               gatherType);
        return {};
    }
}
