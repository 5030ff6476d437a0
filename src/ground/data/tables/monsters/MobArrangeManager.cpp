/*
 * Reads the areas once and finds them either by map, where several rows can share a key, or by
 * their own number.
 */
#include "ground/data/tables/monsters/MobArrangeManager.h"

#include "ground/core/Debugs.h"

TABLE_MANAGER(MobArrangeManager);

void MobArrangeManager::ReadData(OrvaneDB& db) {
    mobArrangeDic.Read(db.GameDB());
    // Indexes the rows just read, so it has to follow Read.
    byNo.Build(mobArrangeDic.Rows());
}

MobArrangeManager::Rows MobArrangeManager::GetDataList_MOBARRANGE(int mapIndex) const {
    const Rows rows = mobArrangeDic.All(mapIndex);
    // The message splits the index the way MapIndex joined it: 1203 is logged as stage 12, group
    // 3.
    if (rows.empty())
        Debugs::LogErrorFormat("Cannot find mobarrange data. stageID = {0}, groupID = {1}", mapIndex / 100,
                               mapIndex % 100);
    return rows;
}

const MOBARRANGE* MobArrangeManager::GetData_MOBARRANGE(int no) const {
    const MOBARRANGE* row = byNo.Find(no);
    if (!row) Debugs::LogErrorFormat("Cannot find mobarrange data. {0}", no);
    return row;
}
