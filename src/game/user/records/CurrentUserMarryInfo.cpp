#include "game/user/records/CurrentUserMarryInfo.h"

#include "game/user/character/UserCharacterData.h"
#include "ground/data/tables/constants/BasisType.h"

bool CurrentUserMarryInfo::CheckMarryable(const UserCharacterData& character) {
    return !character.IsAlreadyMarry && character.Level() >= BasisType::MARRY_LEVEL_LIMIT->GetInt();
}
