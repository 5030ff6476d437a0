#include "user/character/OwnData.h"

#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"

UserCharacterData& OwnData() {
    const auto character = FindOwnData();
    if (!character) throw AbsentError("no character is being played");
    return *character;
}

std::shared_ptr<UserCharacterData> FindOwnData() { return CharacterManager::Instance()->CurrentUserCharacterData(); }
Ref<PlayerCharacterInit> OwnCharacter() { return CharacterManager::Instance()->PlayerCharacter(); }

bool IsOwnCharacter(int cid) {
    const auto own = FindOwnData();
    return own && own->CID == cid;
}
