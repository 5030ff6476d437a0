#pragma once
#include "sample/server/field/Room.h"

/// Two who are engaged or married, and the ring that they share. Characters by cid.
struct Couple {
    int id = 0;
    int from = 0, to = 0; // who proposed, and to whom: the groom and the bride
    int ring = 0;         // an item's id
    bool isMarried = false;
    long long date = 0; // of the wedding; before that, when the engagement ends
    int ringExp = 0;
    std::vector<int16_t> ringMaterials; // handed in for its next upgrade

    int PartnerOf(int cid) const { return cid == from ? to : from; }
    bool Has(int cid) const { return cid == from || cid == to; }
};

/// Who is engaged or married to whom: `Marriages::In(world)`.
struct Marriages {
    static constexpr int EngagementDays = 14, HoursToNextProposal = 24;
    static Marriages& In(World& world);

    std::list<Couple> couples;
    std::map<int, long long> nextProposal; // by whom, and when at the earliest

    /// What somebody is still to be told, once: that the other has ended it.
    struct Ending {
        bool wasMarried;
        std::string message;
    };
    std::map<int, Ending> untold;

    Couple* Of(int cid); // null for one who is free
    Couple* Find(int id);
    /// That of the user; refuses with NOT_EXISTS.
    static Couple& Own(User& user);

    Couple& Engage(World& world, int from, int to, int ring); // for a while; who doesn't marry by then is free again
    /// Both are free again, and may propose once the cool time has passed. Their hall closes. The partner of `by` is
    /// told of it: at once if it plays, else on its next join. Without `by` both know already.
    void End(World& world, Couple& couple, int by = 0, const std::string& message = {});
    /// Has the clients of both ask for their marriage anew.
    static void TellOfChange(World& world, const Couple& couple, const User* except = nullptr);
    void Await(World& world, const Couple& couple); // the end of the engagement
    LASTS(couples, nextProposal, untold, lastId)

private:
    void Expire(World& world, int id);
    int lastId = 0;
};
