#include "sample/server/User.h"
#include "sample/server/field/Veteran.h"

/// Everything needed for a wedding, and for a divorce.
VETERAN(GiveRings) {
    constexpr int ring = 43001, potion = 43005, greatPotion = 43006, oblivion = 43009;
    hero.Give(user.world, ring);
    hero.Give(user.world, potion, 50);
    hero.Give(user.world, greatPotion, 99);
    hero.Give(user.world, oblivion, 2);
}
