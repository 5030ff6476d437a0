#include "sample/server/Edition.h"
#include "sample/server/User.h"
#include "sample/server/field/Veteran.h"

VETERAN(GiveDrawTickets) {
    constexpr int petTicket = 3441, grandTicket = 3442, randomBox = 3207;
    if (user.world.Of<Edition>().drawsTakeTickets) {
        hero.Give(user.world, petTicket, 5);
        hero.Give(user.world, grandTicket, 3);
    }
    hero.Give(user.world, randomBox, 3);
}
