#include "sample/server/User.h"
#include "sample/server/field/Veteran.h"

/// Items for trying every way to improve an item.
VETERAN(GiveForgeThings) {
    constexpr int starSword = 1031, blank = 1032, soulSword = 1033, cap = 2001, hat = 2221, robe = 2222, thread = 3310,
                  ore = 4003, twig = 4002;
    hero.Give(user.world, starSword).options[0] = {1501, 3};
    for (int i = 0; i < 5; ++i) hero.Give(user.world, blank);
    hero.Give(user.world, soulSword);
    hero.Give(user.world, cap);
    for (const int costume : {hat, hat, hat, robe}) hero.Give(user.world, costume);
    hero.Give(user.world, thread);
    hero.Give(user.world, ore, 20);
    hero.Give(user.world, twig, 20);
    for (const int piece : {3003, 3301, 3302, 3311}) hero.Give(user.world, piece, 20);
    for (int changer = 3303; changer <= 3309; ++changer) hero.Give(user.world, changer, 5);
}
