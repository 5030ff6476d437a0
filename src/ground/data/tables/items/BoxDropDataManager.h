#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/items/BoxDropData.h"

class BoxDropDataManager : public OrvaneDataMono<BoxDropDataManager, eDataManagerType::BoxDropDataManager> {
public:
    const BoxDropData* GetDataByBoxAndKey(int boxId, int keyId) const { return dataList.Find(PairKey(boxId, keyId)); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&BoxDropData::BoxAndKey, Duplicates::LastWins> dataList;
};
