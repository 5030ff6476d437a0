/*
 * Holds the suggested character names and hands out pointers into its own table, so a result must
 * not outlive the loaded rows.
 */
#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/npcs/RandomCharNameData.h"

class RandomCharNameDataManager
    : public OrvaneDataMono<RandomCharNameDataManager, eDataManagerType::RandomCharNameDataManager> {
public:
    const RandomCharNameData* GetRandCharName() const; // null if the table is empty
    void ReadData(OrvaneDB& db) override;

private:
    Table<&RandomCharNameData::id, Duplicates::FirstWins> Datas;
};
