#pragma once
#include "sample/server/account/Belongings.h"

struct MonsterData;

/// What a pet's skill does more to a monster, by all that the pet's page promises: its element, the kind of monster,
/// its owner's weapon, and the partner at its side.
struct PetAdvantage {
    PetAdvantage(const Belongings& own, const OwnedCharacter& owner, const OwnedPet& pet, const MonsterData& victim);
    int share = 0; // thousandths of the owner's attack
    int flat = 0;
};

/// The buff that its skill gives its owner while the partner is at its side; 0 for none.
int ComboBuffOf(const Belongings& own, const OwnedPet& pet);
