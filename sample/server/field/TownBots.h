#pragma once
#include "sample/server/dungeon/PartyBot.h"
#include "sample/server/marriage/WeddingBot.h"
#include "sample/server/pvp/Brawler.h"

#include <list>
#include <random>

/// Two simulated players who walk around the town, so that a solo player sees a shared world. At every second stop they
/// wait for someone to join a high five. They join any party that invites them, even into its dungeons. They send
/// everyone from level 5 on a friend request, accept any duel, and marry anyone who asks.
class TownBots {
public:
    explicit TownBots(Server& server);
    void Step(); // about ten times per second

private:
    struct TownBot : FieldBot {
        using FieldBot::FieldBot;
        PartyBot party{*this};
        WeddingBot wedding{*this};
        int direction = 0, goal = 0; // map pixels
        int stops = 0;
        long long restsUntil = 0;
        std::optional<long long> offersAt;
        bool isOffering = false; // whether the bot offers a high five; then it walks on even if a player is nearby
        Duellist duellist;

        /// Call at the end of each step, because an invitation may arrive while the bot answers other messages.
        void FollowInvitations() {
            party.Step();
            wedding.Step();
            heard.clear();
        }
    };
    void Live(TownBot& each, long long now);
    void TalkNowAndThen(FieldBot& bot, long long now);

    Server& server;
    std::list<TownBot> townBots;
    std::mt19937 dice;
    long long nextLineAt = 0;
};
