#pragma once
#include "features/pvp/arena/ArenaScore.h"
#include "sample/server/field/Room.h"

#include <set>

/// A match in the arena, in a separate room, with one end time for all.
class Match : public Mortal {
public:
    struct Pay {
        int rankPoint = 0, honour = 0;
    };
    struct Fighter : ArenaScore {
        int cid = 0, team = 0; // team: 1 red, 2 blue, 0 if everyone fights alone
        int kills = 0, damage = 0, potions = 0;
        std::set<int> met; // cids of the characters that this fighter's client has seen, including its own
        long long fellAt = 0;
        std::optional<Pay> pay; // set once paid
    };

    static Match* Of(User& user); // null if the user is in none
    /// A match of that type with enough time left, or a new one.
    static std::shared_ptr<Room> Find(World& world, BrawlType type);
    /// Whether someone is in a match with room for that many more.
    static bool HasGuest(World& world, size_t more);

    BrawlType type{};
    long long endsAt = 0;
    std::map<int, Fighter> fighters; // by cid, including those who have left

    bool IsOver(long long now) const;
    Fighter& Enlist(int cid); // into the smaller team
    void Enter(User& user);
    void Leave(User& user);
    bool AreEnemies(int cid, int other, long long now) const;
    void Kill(User& killer, User& victim);
    void Drink(int cid); // counts a potion; refuses above the season's limit
    /// Writes the results into the reply to REQUEST_END_FREEPVP. The first call also pays the user.
    void TellResult(User& user, GSObject& reply);

private:
    int Present(int team) const;
    int Outcome(const Fighter& fighter) const; // 1: won, 0: draw, 2: lost
    int PlaceOf(const Fighter& fighter) const;
    Pay PayOf(const Fighter& fighter) const; // already paid or still due; nothing for players who have left
    Room* room = nullptr;
};
