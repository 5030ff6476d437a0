#include "ground/data/tables/social/SocialMotionDataManager.h"

#include "ground/core/Debugs.h"

TABLE_MANAGER(SocialMotionDataManager);

bool SocialMotionDataManager::HasSocialMotion(int nId) const {
    return (CheckBasicSocialMotion(nId) && GetSocialMotionDataById(nId)) ||
           std::count(g_SpecialMotionIdList.begin(), g_SpecialMotionIdList.end(), nId) > 0;
}

void SocialMotionDataManager::ReadData(OrvaneDB& db) {
    g_SpecialMotionIdList.clear();
    g_SocialMotionDataDic.Read(db.ClientDB(), "NewSocialMotionData");
    for (const SocialMotionData& motion : g_SocialMotionDataDic.Rows())
        if (GetSocialMotionDataById(motion.id) != &motion)
            Debugs::LogErrorFormat("[SocialMotion] Duplicate key exception! {0}", motion.id);
}
