#include "sample/server/field/Veteran.h"
#include "sample/server/User.h"

/// Something to sell to other players, beside the pets and the jelly.
VETERAN(GiveGoodsToSell) { hero.Give(user.world, 1001).tradable = 1; }
