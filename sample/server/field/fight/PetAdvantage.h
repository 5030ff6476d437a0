#pragma once
#include "sample/server/account/Belongings.h"

struct MonsterData;

/// The extra damage of a pet's skill against a monster, as described on the pet's page: for its element, the kind of
/// monster, its owner's weapon, and a combo partner in the next slot.
struct PetAdvantage {
    PetAdvantage(const Belongings& own, const OwnedCharacter& owner, const OwnedPet& pet, const MonsterData& victim);
    int share = 0; // thousandths of the owner's attack
    int flat = 0;
};

/// The buff that the pet's skill gives its owner if the combo partner is in the next slot; 0: none.
int ComboBuffOf(const Belongings& own, const OwnedPet& pet);
