#include "sample/server/User.h"
#include "sample/server/field/Veteran.h"

VETERAN(FillTheBag) {
    constexpr int ironSword = 1002, shield = 1201, cap = 2001, vest = 2002, ring = 2101, strawHat = 2201, chest = 3002,
                  homeScroll = 3102, jelly = 4001;
    for (const int item : {ironSword, shield, cap, vest, ring, strawHat}) hero.Give(user.world, item);
    hero.Give(user.world, chest, 5);
    hero.Give(user.world, homeScroll, 3);
    hero.Give(user.world, jelly, 40);
}
