#pragma once
#include "sample/server/dungeon/PartyBot.h"
#include "sample/server/marriage/WeddingBot.h"
#include "sample/server/pvp/Brawler.h"

#include <list>
#include <random>

/// Two other players who walk about the town, so that one who plays alone sees a shared world. At every second stop
/// each waits for someone to join a high five. They join any party that invites them, also into its dungeons, want to
/// be friends with everyone from level 5 on, take any challenge to a duel, and marry whoever asks.
class Strollers {
public:
    explicit Strollers(Server& server);
    void Step(); // some ten times a second

private:
    struct Stroller : FieldBot {
        using FieldBot::FieldBot;
        PartyBot party{*this};
        WeddingBot wedding{*this};
        int direction = 0, goal = 0; // map pixels
        int stops = 0;
        long long restsUntil = 0;
        std::optional<long long> offersAt;
        bool isOffering = false; // a high five, until the next step: meanwhile nobody can ask for more
        Duellist duellist;

        /// Ends each step: an invitation may come while it answers others.
        void FollowInvitations() {
            party.Step();
            wedding.Step();
            heard.clear();
        }
    };
    void Live(Stroller& each, long long now);
    void TalkNowAndThen(FieldBot& bot, long long now);

    Server& server;
    std::list<Stroller> strollers;
    std::mt19937 dice;
    long long nextLineAt = 0;
};
