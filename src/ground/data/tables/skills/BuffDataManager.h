#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/items/ItemRandOptionData.h"
#include "ground/data/tables/items/SetTableData.h"
#include "ground/data/tables/jobs/HealthData.h"
#include "ground/data/tables/skills/BuffGameData.h"

#include <map>

/// Buffs, and the tables that contain options: sets, random options and health. It is read at the same time as
/// OptionDataManager, so its ReadData must not look up options.
class BuffDataManager : public OrvaneDataMono<BuffDataManager, eDataManagerType::BuffDataManager> {
public:
    /// Never null: an unknown id gives a placeholder with `isError`, always the same one. Thread-safe.
    const BuffGameData* GetBuffDatas(int id) const;
    const OptionGameData* GetOptionData(int id) const; // never null either

    // Lists are in table order, and empty for an unknown id.
    auto GetItemRandOptionGroup(int randOptionID) const { return randomOptionGroupDic.All(randOptionID); }
    auto GetSetTableData(int setID) const { return setDataDic.All(setID); }
    const SetTableData* GetSetTableData(int setID, int setCount) const; // the first bonus for this many pieces, or null
    /// The first row of each set whose name contains the text.
    std::vector<const SetTableData*> GetSetTableData(std::string_view setName) const;
    /// The options of a couple's ring at exactly this level.
    std::vector<const OptionGameData*> GetRingOptionSlotInfos(const struct ItemGameData& ring, int level) const;
    const Records<HealthData>& GetHealthData() const { return healthData.Rows(); }

    void ReadData(OrvaneDB& db) override;

private:
    Table<&BuffGameData::id> buffDatasDic;
    Table<&SetTableData::set_id, Duplicates::FirstWins> setDataDic;
    Table<&ItemRandOptionData::item_rand_option_id, Duplicates::FirstWins> randomOptionGroupDic;
    Table<&HealthData::Level, Duplicates::FirstWins> healthData;
    mutable std::map<int, BuffGameData> placeholders;
    mutable std::mutex placeholdersLock; // the managers of later load steps run in parallel
};
