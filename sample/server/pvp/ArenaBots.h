#pragma once
#include "sample/server/pvp/Brawler.h"

#include <list>
#include <random>

/// Three simulated players who enter the arena when someone else is there. They fight, revive, and leave at the end.
class ArenaBots {
public:
    explicit ArenaBots(Server& server);
    void Step(); // about ten times per second

private:
    struct ArenaBot : FieldBot {
        using FieldBot::FieldBot;
        void Enter();
        void Hear(const Bot::Message& message);
        void Leave();

        Brawler brawler;
        int team = 0, foe = 0;
        std::map<int, int> teamOf;         // of other players, by cid
        std::map<int, long long> fairFrom; // the time from which each can be attacked
        long long endsAt = 0, choosesAt = 0;
    };
    void Live(ArenaBot& each, long long now, bool isWanted);
    void Fight(ArenaBot& each, long long now);
    int FoeOf(const ArenaBot& bot, long long now); // a cid, or 0 if there is none
    bool IsAlive(int cid);

    Server& server;
    std::list<ArenaBot> bots;
    std::mt19937 dice;
};
