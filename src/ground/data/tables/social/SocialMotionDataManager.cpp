/*
 * Combines basic motions, recognised by id range, with the special ids sent by the server. Reading
 * the table clears the special ids and requests a fresh list, which UpdateSocialMotionList accepts
 * once.
 */
#include "ground/data/tables/social/SocialMotionDataManager.h"

#include "ground/core/Debugs.h"

TABLE_MANAGER(SocialMotionDataManager);

bool SocialMotionDataManager::HasSocialMotion(int nId) const {
    // A basic id must also have a row in the table, while a special id counts even without one.
    return (CheckBasicSocialMotion(nId) && GetSocialMotionDataById(nId)) ||
           std::ranges::count(*g_SpecialMotionIdList, nId) > 0;
}

std::vector<int> SocialMotionDataManager::g_BasicMotionIdList() const {
    std::vector<int> ids;
    for (const SocialMotionData& motion : SocialMotionList())
        if (CheckBasicSocialMotion(motion.id)) ids.push_back(motion.id);
    return ids;
}

std::vector<int> SocialMotionDataManager::g_AllMotionIdList() const {
    std::vector<int> ids = g_BasicMotionIdList();
    ids.insert(ids.end(), g_SpecialMotionIdList->begin(), g_SpecialMotionIdList->end());
    return ids;
}

void SocialMotionDataManager::UpdateSocialMotionList(std::vector<int> ids) {
    // The flag is tested and cleared in one step, so a second list is dropped until the flag is
    // set again.
    if (std::exchange(*m_bNeedToUpdate, false)) g_SpecialMotionIdList = std::move(ids);
}

void SocialMotionDataManager::ReadData(OrvaneDB& db) {
    g_SpecialMotionIdList->clear();
    m_bNeedToUpdate = true;
    g_SocialMotionDataDic.Read(db.ClientDB(), "NewSocialMotionData");
    // The lookup returns the first row with an id, so a row that it doesn't return is a repeat.
    for (const SocialMotionData& motion : g_SocialMotionDataDic.Rows())
        if (GetSocialMotionDataById(motion.id) != &motion)
            Debugs::LogErrorFormat("[SocialMotion] Duplicate key exception! {0}", motion.id);
}
