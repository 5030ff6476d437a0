#include "sample/server/pvp/Enmity.h"

#include "sample/server/pvp/Duels.h"
#include "sample/server/pvp/Match.h"

Enmity EnmityOf(User& user, User& other) {
    const int cid = PlayedBy(user).cid, otherCid = PlayedBy(other).cid;
    if (Duels::In(user.world).MayStrike(cid, otherCid, user.world.Now())) return Enmity::Duel;
    const Match* match = Match::Of(user);
    return match && match->AreEnemies(cid, otherCid, user.world.Now()) ? Enmity::Match : Enmity::None;
}

void Beaten(User& winner, User& loser) {
    if (Match* match = Match::Of(winner)) match->Kill(winner, loser);
    Duels::In(winner.world).End(Room::Of(winner), PlayedBy(loser).cid, true);
}
