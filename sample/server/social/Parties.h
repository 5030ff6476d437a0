#pragma once
#include "sample/server/field/Room.h"

#include <set>

/// The parties of the field: who is in which, who leads it, and who may join. Whose connection is cut keeps his place
/// for a minute.
struct ServerParty {
    static constexpr size_t Most = 4;
    struct Member {
        int cid;
        Record known;         // what the others were told of it last
        long long lostAt = 0; // when its connection was cut; 0: it plays
    };
    int id = 0;
    std::string name;            // empty: the default one
    std::vector<Member> members; // the leader may be any
    int leader = 0;
    std::map<int, long long> invited; // until when each may accept
    std::set<int> removed;            // no advert lets them in again
    bool isPromoted = false;          // in the chat, or nearby: anyone may join

    Member* Find(int cid); // null for one who isn't in it
    bool Has(int cid) const;
    void Tell(World& world, const Protocol* command, const Record& message, int exceptCid = 0) const;
};

struct Parties : Mortal {
    using OfThisRun = void;
    std::map<int, ServerParty> open; // by id
    int lastId = 0;
    bool watches = false;

    static ServerParty* Of(User& user); // null for one who is alone
    static ServerParty& Found(User& user);
    /// The others hear of it with that command. The oldest member who is there takes over from a leader.
    static void Remove(World& world, ServerParty& party, int cid, const Protocol* command, int exceptCid = 0);
};
