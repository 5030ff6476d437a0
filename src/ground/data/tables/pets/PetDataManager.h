#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/pets/PetExpData.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/pets/PetGradeData.h"

class PetDataManager : public OrvaneDataMono<PetDataManager, eDataManagerType::PetDataManager> {
public:
    // Each gives null for what is unknown.
    const PetGameData* GetPetDataByID(int petId) const { return petBookDic.Find(petId); }
    const PetGradeData* GetPetGradeData(int grade) const { return petGradeDataList.Find(grade); }
    const PetExpData* GetPetExpData(int level, int expTableId) const; // and logs an error then
    auto GetPetExpCurve(int expTableId) const { return petExpByCurve.All(expTableId); }

    void ReadData(OrvaneDB& db) override;

private:
    Table<&PetExpData::pet_level, Duplicates::FirstWins> petExpDataDic;
    Index<&PetExpData::pet_group_id> petExpByCurve;
    Table<&PetGradeData::id, Duplicates::FirstWins> petGradeDataList;
    Table<&PetGameData::m_nId> petBookDic;
};
