#include "sample/server/User.h"
#include "sample/server/field/Veteran.h"

/// Costumes to register, one of them dyed: enough for level 2 of the costume book. Also some dyes.
VETERAN(GiveCostumes) {
    for (const int id : {2221, 2222, 2225, 2223, 2224}) hero.Give(user.world, id);
    hero.Give(user.world, 2222).count = 104; // for a costume, `count` is the dye
    for (const int id : {3461, 3462, 3463, 3465}) hero.Give(user.world, id, 3);
}
