#include "sample/server/User.h"
#include "sample/server/field/Veteran.h"

VETERAN(GivePasses) {
    for (const int pass : {3241, 3242, 3243, 3244}) hero.Give(user.world, pass, 9);
}
