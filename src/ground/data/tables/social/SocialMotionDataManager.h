#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/social/SocialMotionData.h"

class SocialMotionDataManager
    : public OrvaneDataMono<SocialMotionDataManager, eDataManagerType::SocialMotionDataManager> {
public:
    const SocialMotionData* GetSocialMotionDataById(int id) const { return g_SocialMotionDataDic.Find(id); }
    const Records<SocialMotionData>& SocialMotionList() const { return g_SocialMotionDataDic.Rows(); }
    /// Whether the player owns it: a basic one of the table, or one that the server named.
    bool HasSocialMotion(int nId) const;
    static bool CheckBasicSocialMotion(int nId) { return (nId >= 1 && nId <= 10) || (nId >= 9000 && nId <= 9999); }

    std::vector<int> g_SpecialMotionIdList; // what the server named

    void ReadData(OrvaneDB& db) override;

private:
    Table<&SocialMotionData::id, Duplicates::FirstWins> g_SocialMotionDataDic;
};
