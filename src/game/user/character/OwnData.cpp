#include "game/user/character/OwnData.h"

#include "game/character/player/CharacterManager.h"

UserCharacterData& OwnData() {
    const auto character = CharacterManager::Instance()->CurrentUserCharacterData();
    if (!character) throw AbsentError("no character is being played");
    return *character;
}

bool IsOwnCharacter(int cid) {
    const auto own = CharacterManager::Instance()->CurrentUserCharacterData();
    return own && own->CID == cid;
}
