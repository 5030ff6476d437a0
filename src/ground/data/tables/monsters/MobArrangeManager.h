#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/monsters/MOBARRANGE.h"

/// Which monsters live on which map. A failed search is logged.
class MobArrangeManager : public OrvaneDataMono<MobArrangeManager, eDataManagerType::MobArrangeanager> {
public:
    using Rows = RowRange<MOBARRANGE, int64_t>; // in table order
    Rows GetDataList_MOBARRANGE(int mapIndex) const;
    Rows GetDataList_MOBARRANGE(int stageID, int groupID) const {
        return GetDataList_MOBARRANGE(stageID * 100 + groupID);
    }
    const MOBARRANGE* GetData_MOBARRANGE(int no) const;
    void ReadData(OrvaneDB& db) override;

    Table<&MOBARRANGE::MapIndex, Duplicates::FirstWins> mobArrangeDic;

private:
    Index<&MOBARRANGE::No> byNo;
};
