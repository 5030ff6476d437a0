/*
 * Fills a character's stats from the table row of its job and level. AddMyStat starts the own
 * character's entry afresh and passes the maxima on to its data and health; AddStat only makes
 * sure that an entry exists, and calculates nothing.
 */
#include "character/player/stats/ACharacterStats.h"

#include "character/player/PlayerCharacterInit.h"
#include "character/player/health/PlayerHealth.h"
#include "data/db/OrvaneDataManager.h"
#include "data/tables/jobs/CharDataManager.h"

using Stats = CharacterManager::ACharacterStats;

void Stats::CalculateStats() {
    PENDING("stats beyond those of job and level");
    const UserCharacterData& data = *realStat.baseUCD;
    // Without a row for this job and level the stats stay as they are.
    if (const auto* row = OrvaneDataManager::charDataManager->GetCharStatusData(data.Job(), data.Level()))
        realStat.Set(*row);
}

std::shared_ptr<Stats> CharacterManager::AddMyStat() {
    const Data own = _curUserCharacterData;
    myStats = playerStatList[own->CID] = std::make_shared<Stats>(own);
    myStats->CalculateStats();
    const CharacterStats& stats = myStats->RealStat();
    own->SetMaxHP(stats.hp), own->MaxMP = stats.mp, own->MaxFP = stats.fp;
    // Needs the own character and its health component to be there.
    PlayerHealth& health = *PlayerCharacter()->playerHealth;
    health.SetMaxHP(own->MaxHP()), health.SetMaxMP(stats.mp), health.SetMaxFP(stats.fp);
    return myStats;
}

std::shared_ptr<Stats> CharacterManager::AddStat(const Data& ucd) {
    auto& stats = playerStatList[ucd->CID];
    if (!stats) stats = std::make_shared<Stats>(ucd);
    return stats;
}
