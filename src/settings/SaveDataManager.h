/*
 * A singleton whose pet book entry takes a pet's id and level.
 */
#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// The local save files.
class SaveDataManager : public SingletonGameObject<SaveDataManager> {
public:
    void AddPetBookDic(int petId, int level) { PENDING("the pet book"); }
};
