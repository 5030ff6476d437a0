/*
 * Looks up rows in two ways that differ only in how they report a miss, and turns a row's Sequence
 * into the path of a bundle.
 */
#include "ground/data/tables/monsters/GlobalMobDataManager.h"

#include "engine/Numbers.h"
#include "engine/Text.h"
#include "ground/core/Debugs.h"

TABLE_MANAGER(GlobalMobDataManager);

void GlobalMobDataManager::ReadData(OrvaneDB& db) { globalMobDic.Read(db.GameDB()); }

const GlobalMobData* GlobalMobDataManager::GetMobDataByNo(int no) const {
    const GlobalMobData* row = globalMobDic.Find(no);
    if (!row && !globalMobDic.Rows().empty()) Debugs::LogErrorFormat("Cannot find globalMobData. {0}", no);
    return row;
}

const GlobalMobData* GlobalMobDataManager::GetMobDataByNo(int no, const std::function<void()>& onError) const {
    const GlobalMobData* row = globalMobDic.Find(no);
    // Without onError a miss stays silent, which lets ModelOrDefault try a number before it falls
    // back to the default model.
    if (!row && onError) onError();
    return row;
}

std::string CommonUtil::ConvertSquenceToMonsterSubPath(std::string_view sequence) {
    int number;
    TryParse(Text::Trim(sequence), number);
    return Format("Public/MONSTER/{0:000}", number);
}
