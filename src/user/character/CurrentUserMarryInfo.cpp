#include "user/character/CurrentUserMarryInfo.h"

#include "ground/data/tables/constants/BasisType.h"
#include "user/character/UserCharacterData.h"

bool CurrentUserMarryInfo::CheckMarryable(const UserCharacterData& character) {
    return !character.IsAlreadyMarry && character.Level() >= BasisType::MARRY_LEVEL_LIMIT->GetInt();
}
