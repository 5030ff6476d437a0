#pragma once
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Belongings.h"

// Table data of an owned pet

inline const PetBookData_DB& Kind(const OwnedPet& pet) {
    return *SampleTable<&PetBookData_DB::pet_id>("PetBookData").Find(pet.id);
}
inline bool Allows(const OwnedPet& pet, ContentLockFlag use) {
    return !(Kind(pet).content_type & static_cast<int>(use));
}
int LevelOf(const OwnedPet& pet);
int SkillLevelOf(const OwnedPet& pet);
