#pragma once
#include "features/pvp/arena/ArenaScore.h"
#include "sample/server/field/Room.h"

#include <set>

/// A match in the arena, which has a room of its own and one clock for all.
class Match : public Mortal {
public:
    struct Pay {
        int rankPoint = 0, honour = 0;
    };
    struct Fighter : ArenaScore {
        int cid = 0, team = 0; // 0 in a melee, else 1 red or 2 blue
        int kills = 0, damage = 0, potions = 0;
        std::set<int> met; // those whom his client has seen; he too
        long long fellAt = 0;
        std::optional<Pay> pay; // once he has got it
    };

    static Match* Of(User& user); // null for one who is in none
    /// One of that kind with some time left, or a new one.
    static std::shared_ptr<Room> Find(World& world, BrawlType type);
    /// Somebody is in a match that has room for so many more.
    static bool HasGuest(World& world, size_t more);

    BrawlType type{};
    long long endsAt = 0;
    std::map<int, Fighter> fighters; // by cid, with those who have left

    bool IsOver(long long now) const;
    Fighter& Enlist(int cid); // in the weaker team
    void Enter(User& user);
    void Leave(User& user);
    bool AreEnemies(int cid, int other, long long now) const;
    void Kill(User& killer, User& victim);
    void Drink(int cid); // a potion; refuses more than the season allows
    /// What "516" answers, and what it pays: once.
    void TellResult(User& user, GSObject& reply);

private:
    int Present(int team) const;
    int Outcome(const Fighter& fighter) const; // 1 won, 0 drawn, 2 lost
    int PlaceOf(const Fighter& fighter) const;
    Pay PayOf(const Fighter& fighter) const; // or what he is about to get: nothing, if he has left
    Room* room = nullptr;
};
