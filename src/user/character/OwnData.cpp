#include "user/character/OwnData.h"

#include "ground/core/PerHero.h"
#include "user/character/UserCharacterData.h"

// stays set in the lobby, until another character is chosen
static PerAccount<std::shared_ptr<UserCharacterData>> playing;

UserCharacterData& OwnData() {
    const auto character = FindOwnData();
    if (!character) throw AbsentError("no character is being played");
    return *character;
}

std::shared_ptr<UserCharacterData> FindOwnData() { return playing; }

bool IsOwnCharacter(int cid) {
    const auto own = FindOwnData();
    return own && own->CID == cid;
}

void SetOwnData(std::shared_ptr<UserCharacterData> character) { playing = std::move(character); }
