/*
 * Reads the level cap from the basis table at every call.
 */
#include "ground/data/tables/constants/Limits.h"

#include "ground/data/tables/constants/BasisDataManager.h"

int Constants::MaxLevel() { return BasisDataManager::Instance()->GetInt(BasisType::CHAR_MAX_LEVEL); }
