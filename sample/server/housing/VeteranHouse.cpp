#include "sample/server/User.h"
#include "sample/server/field/Veteran.h"

/// The hero has no house yet, but the materials for its first upgrades, and spare pets to help with them.
VETERAN(GiveMaterialsForAHouse) {
    constexpr int twig = 4002, ore = 4003;
    hero.Give(user.world, twig, 60);
    hero.Give(user.world, ore, 20);
    for (int i = 0; i < 3; i++) Belongings::Of(user).GivePet(user.world, 9021);
}
