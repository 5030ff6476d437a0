#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/items/OptionGameData.h"

#include <map>

class OptionDataManager : public OrvaneDataMono<OptionDataManager, eDataManagerType::OptionDataManager> {
public:
    /// Never null: an unknown id gives a placeholder, always the same one. Thread-safe, because the workers of later
    /// load steps call it.
    const OptionGameData* GetOptionData(int id) const;
    void ReadData(OrvaneDB& db) override;

private:
    Table<&OptionGameData::id> options;
    mutable std::map<int, OptionGameData> placeholders;
    mutable std::mutex placeholdersLock;
};
