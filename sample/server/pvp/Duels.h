#pragma once
#include "sample/server/field/Room.h"

/// The duels of the world: `Duels::In(world)`. All by cid. A challenge is open until it is answered or one of the two
/// has gone.
struct Duels {
    using OfThisRun = void;
    static constexpr long long Countdown = 3000; // milliseconds

    struct Challenge {
        int from, to;
        std::string ticket; // made for this one alone; the answer must bring it
    };
    struct Duel {
        int challenger, champion;
        long long beginsAt;
        bool Has(int cid) const { return cid == challenger || cid == champion; }
        int OpponentOf(int cid) const { return cid == challenger ? champion : challenger; }
    };
    static Duels& In(World& world); // without those in which a monster has felled someone
    std::vector<Challenge> open;
    std::vector<Duel> running;

    const Duel* Of(int cid) const;
    bool MayStrike(int cid, int other, long long now) const;
    /// All in the room hear who won, unless their clients have seen it: a last blow tells by itself.
    void End(Room& room, int loser, bool isTold);
};
