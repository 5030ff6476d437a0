#pragma once
#include "sample/server/field/Room.h"

/// The world's duels: `Duels::In(world)`. Characters are identified by cid. A challenge ends when it is answered, or
/// when one of the two leaves.
struct Duels {
    using NotSaved = void;
    static constexpr long long Countdown = 3000; // milliseconds

    struct Challenge {
        int from, to;
        std::string ticket; // unique; the answer must contain it
    };
    struct Duel {
        int challenger, champion;
        long long beginsAt;
        bool Has(int cid) const { return cid == challenger || cid == champion; }
        int OpponentOf(int cid) const { return cid == challenger ? champion : challenger; }
    };
    static Duels& In(World& world); // first removes duels in which a monster has killed someone
    std::vector<Challenge> open;
    std::vector<Duel> running;

    const Duel* Of(int cid) const;
    bool MayStrike(int cid, int other, long long now) const;
    /// Ends the duel, and tells everyone in the room who won, unless the clients already know, as after a final hit.
    void End(Room& room, int loser, bool isTold);
};
