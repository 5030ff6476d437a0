#pragma once
#include "ground/core/PerHero.h"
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

    static bool IsHidingSocialMotion(int nId) { return nId >= 9000 && nId <= 9999; } // the windows don't list it

    PerHero<std::vector<int>> g_SpecialMotionIdList; // what the server named
    std::vector<int> g_BasicMotionIdList() const;
    std::vector<int> g_AllMotionIdList() const; // both, the basic ones first

    /// Whether the server is to be asked anew what the player owns.
    PerHero<bool> m_bNeedToUpdate = true;
    void RefreshUpdateKey() { m_bNeedToUpdate = true; }
    void UpdateSocialMotionList(std::vector<int> ids); // nothing unless it was needed

    void ReadData(OrvaneDB& db) override;

private:
    Table<&SocialMotionData::id, Duplicates::FirstWins> g_SocialMotionDataDic;
};

inline SocialMotionDataManager& Motions() { return *SocialMotionDataManager::Instance(); }
