#include "sample/server/User.h"
#include "sample/server/account/PetBook.h"
#include "sample/server/field/Veteran.h"

VETERAN(GivePets) {
    Belongings& own = Belongings::Of(user);
    own.petSlots = 60;
    uint8_t position = 0;
    for (const int kind : {9001, 9003, 9011}) {
        OwnedPet& pet = own.GivePet(user.world, kind);
        pet.cid = hero.cid;
        pet.position = ++position;
    }
    for (const int kind : {9021, 9031, 9041, 9002, 9001, 9001, 9003, 9003, 9003, 9051, 9051, 9016, 9016, 9015})
        own.GivePet(user.world, kind).tradable = 1;
    for (const OwnedPet& pet : own.pets) user.account->Of<PetBook>().levels.try_emplace(pet.id, 1);
    for (OwnedPet& pet : own.pets) { // at their maximum level, ready to evolve
        if (pet.id == 9003) pet.exp = 1800;
        if (pet.id == 9016) pet.exp = 26900;
    }
    hero.Give(user.world, 5101).options[0] = {1501, 3};
    hero.Give(user.world, 5102).options[0] = {1505, 2};
}
