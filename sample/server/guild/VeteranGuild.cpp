#include "sample/server/User.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/field/Veteran.h"

// The hero has no guild yet, but everything that its crop will need.
VETERAN(GiveSeeds) {
    constexpr int carrotSeed = 3004, radishSeed = 3021, carrot = 3005, tonic = 3022;
    hero.Give(user.world, carrotSeed, 2);
    hero.Give(user.world, radishSeed, 2);
    hero.Give(user.world, carrot, 50);
    hero.Give(user.world, tonic, 5);
}
