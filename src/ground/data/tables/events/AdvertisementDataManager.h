/*
 * Reads the advertisement table and looks up its rows by reward type. Get turns the enum into an
 * int key.
 */
#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/AdvertisementData.h"

class AdvertisementDataManager
    : public OrvaneDataMono<AdvertisementDataManager, eDataManagerType::AdvertisementDataManager> {
public:
    const AdvertisementData* Get(AdRewardType adRewardType) const { return advertisements.Find(int(adRewardType)); }
    void ReadData(OrvaneDB& db) override;

private:
    /* With several rows of one type, the first one counts. */
    Table<&AdvertisementData::type, Duplicates::FirstWins> advertisements;
};
