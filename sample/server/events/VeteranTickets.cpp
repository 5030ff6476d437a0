#include "sample/server/User.h"
#include "sample/server/field/Veteran.h"

VETERAN(GiveEventTickets) {
    constexpr int wishingTicket = 3411;
    hero.Give(user.world, wishingTicket, 99);
}
