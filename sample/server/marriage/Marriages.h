#pragma once
#include "sample/server/field/Room.h"

/// Two engaged or married characters, by cid, and their shared ring.
struct Couple {
    int id = 0;
    int from = 0, to = 0; // cids: `from` has proposed and is the groom, `to` is the bride
    int ring = 0;         // item id
    bool isMarried = false;
    long long date = 0; // of the wedding, or the end of the engagement
    int ringExp = 0;
    std::vector<int16_t> ringMaterials; // added so far for the ring's next upgrade

    int PartnerOf(int cid) const { return cid == from ? to : from; }
    bool Has(int cid) const { return cid == from || cid == to; }
};

/// All engaged and married couples: `Marriages::In(world)`.
struct Marriages {
    static constexpr int EngagementDays = 14, HoursToNextProposal = 24;
    static Marriages& In(World& world);

    std::list<Couple> couples;
    std::map<int, long long> nextProposal; // when a character can propose again, by cid

    /// The news that the engagement or marriage has ended. A character's client gets it once, when it asks.
    struct Ending {
        bool wasMarried;
        std::string message;
    };
    std::map<int, Ending> untold;

    Couple* Of(int cid); // null if single
    Couple* Find(int id);
    /// The user's couple. Refuses with NOT_EXISTS if there is none.
    static Couple& Own(User& user);

    Couple& Engage(World& world, int from, int to, int ring); // the engagement ends after a while if they don't marry
    /// Ends an engagement or marriage, and closes their wedding hall. Both can propose again after a cooldown. The
    /// partner of `by` is told immediately, or on the next join. Without `by`, the caller informs both.
    void End(World& world, Couple& couple, int by = 0, const std::string& message = {});
    /// Makes the clients of both partners request the data of their marriage again.
    static void TellOfChange(World& world, const Couple& couple, const User* except = nullptr);
    void Await(World& world, const Couple& couple); // schedules the end of the engagement
    SAVED_FIELDS(couples, nextProposal, untold, lastId)

private:
    void Expire(World& world, int id);
    int lastId = 0;
};
