#include "sample/server/field/Veteran.h"
#include "sample/server/housing/House.h"

/// Something to sell to other players, besides pets and jelly.
VETERAN(GiveGoodsToSell) {
    hero.Give(user.world, 1001).tradable = 1;
    House::Of(user).Give(user.world, 15004).tradable = 1;
}
