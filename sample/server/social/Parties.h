#pragma once
#include "sample/server/field/Room.h"

#include <set>

/// A party in the field: its members, its leader, and who can join. A member who lost the connection keeps the place
/// for a minute.
struct ServerParty {
    static constexpr size_t Most = 4;
    struct Member {
        int cid;
        Record known;         // the data last sent to the others
        long long lostAt = 0; // when the connection was lost; 0: online
    };
    int id = 0;
    std::string name;            // empty: default name
    std::vector<Member> members; // oldest first
    int leader = 0;
    std::map<int, long long> invited; // by cid: when the invitation expires
    std::set<int> removed;            // can't rejoin through an advert
    bool isPromoted = false;          // advertised in the chat or nearby: anyone can join

    Member* Find(int cid); // null if not a member
    bool Has(int cid) const;
    void Tell(World& world, const Protocol* command, const Record& message, int exceptCid = 0) const;
};

struct Parties : Mortal {
    using NotSaved = void;
    std::map<int, ServerParty> open; // by id
    int lastId = 0;
    bool watches = false;

    static ServerParty* Of(User& user); // null if in no party
    static ServerParty& Found(User& user);
    /// Removes a member, and sends this command to the others. The oldest member online replaces a leader.
    static void Remove(World& world, ServerParty& party, int cid, const Protocol* command, int exceptCid = 0);
};
