#pragma once
#include "ground/core/PerHero.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/social/SocialMotionData.h"

class SocialMotionDataManager
    : public OrvaneDataMono<SocialMotionDataManager, eDataManagerType::SocialMotionDataManager> {
public:
    const SocialMotionData* GetSocialMotionDataById(int id) const { return g_SocialMotionDataDic.Find(id); }
    const Records<SocialMotionData>& SocialMotionList() const { return g_SocialMotionDataDic.Rows(); }
    /// Whether the player owns the motion: a basic one from the table, or one from the server's list.
    bool HasSocialMotion(int nId) const;
    static bool CheckBasicSocialMotion(int nId) { return (nId >= 1 && nId <= 10) || (nId >= 9000 && nId <= 9999); }

    static bool IsHidingSocialMotion(int nId) { return nId >= 9000 && nId <= 9999; } // not listed in windows

    PerHero<std::vector<int>> g_SpecialMotionIdList; // from the server: the motions that the player has unlocked
    std::vector<int> g_BasicMotionIdList() const;
    std::vector<int> g_AllMotionIdList() const; // both lists, basic ones first

    /// Whether the server must be asked again which motions the player owns.
    PerHero<bool> m_bNeedToUpdate = true;
    void RefreshUpdateKey() { m_bNeedToUpdate = true; }
    void UpdateSocialMotionList(std::vector<int> ids); // ignored unless an update was needed

    void ReadData(OrvaneDB& db) override;

private:
    Table<&SocialMotionData::id, Duplicates::FirstWins> g_SocialMotionDataDic;
};

inline SocialMotionDataManager& Motions() { return *SocialMotionDataManager::Instance(); }
