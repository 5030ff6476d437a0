#include "ground/data/tables/pets/PetDataManager.h"

#include "ground/core/Debugs.h"
#include "ground/data/tables/pets/PetBookData_DB.h"

TABLE_MANAGER(PetDataManager);

const PetExpData* PetDataManager::GetPetExpData(int level, int expTableId) const {
    for (const PetExpData& row : petExpDataDic.All(level))
        if (row.pet_group_id == expTableId) return &row;
    Debugs::LogErrorFormat("Cannot find pet exp data. Level: {0}, groupId: {1}", level, expTableId);
    return nullptr;
}

void PetDataManager::ReadData(OrvaneDB& db) {
    petExpDataDic.Read(db.GameDB());
    petExpByCurve.Build(petExpDataDic.Rows());
    petGradeDataList.Read(db.GameDB());
    Records<PetGameData> pets;
    for (const PetBookData_DB& row : db.GameDB()->ReadSQLData<PetBookData_DB>("PetBookData"))
        pets.Add() = PetGameData(row);
    petBookDic.Set(std::move(pets));
}
