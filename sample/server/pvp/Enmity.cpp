#include "sample/server/pvp/Enmity.h"

#include "sample/server/pvp/Duels.h"

Enmity EnmityOf(User& user, User& other) {
    const int cid = PlayedBy(user).cid, otherCid = PlayedBy(other).cid;
    if (user.world.Of<Duels>().MayStrike(cid, otherCid, user.world.Now())) return Enmity::Duel;
    return Enmity::None;
}

void Beaten(User& winner, User& loser) {
    winner.world.Of<Duels>().End(Room::Of(winner), PlayedBy(loser).cid, true);
}
