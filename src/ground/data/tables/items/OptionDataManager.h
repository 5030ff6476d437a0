#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/items/OptionGameData.h"

#include <map>

class OptionDataManager : public OrvaneDataMono<OptionDataManager, eDataManagerType::OptionDataManager> {
public:
    /// Never null: an id that the table lacks gives a placeholder, the same one each time. The workers of later load
    /// steps may all ask at once.
    const OptionGameData* GetOptionData(int id) const;
    void ReadData(OrvaneDB& db) override;

private:
    Table<&OptionGameData::id> options;
    mutable std::map<int, OptionGameData> placeholders;
    mutable std::mutex placeholdersLock;
};
