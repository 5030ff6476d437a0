/*
 * Loads the suggested names for new characters and picks one by a random row index, so randRate
 * has no influence.
 */
#include "ground/data/tables/npcs/RandomCharNameDataManager.h"

#include "engine/Numbers.h"

TABLE_MANAGER(RandomCharNameDataManager);

const RandomCharNameData* RandomCharNameDataManager::GetRandCharName() const {
    const auto& names = Datas.Rows();
    return names.empty() ? nullptr : &names[Random::Range(0, static_cast<int>(names.size()))];
}

void RandomCharNameDataManager::ReadData(OrvaneDB& db) { Datas.Read(db.GameDB(), "RandNameData"); }
