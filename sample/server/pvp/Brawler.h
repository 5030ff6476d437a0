#pragma once
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/Room.h"

/// How a bot fights: it walks up to its opponent and attacks, unless the opponent is on a higher platform. It knows
/// positions from the others' movement messages.
class Brawler {
public:
    static constexpr int ReachUp = 120;      // pixels
    static constexpr long long Pause = 1500; // milliseconds between attacks
    int reach = 90;                          // pixels; different for each bot, so that they don't overlap

    void Watch(const Bot::Message& message);
    void Fight(FieldBot& bot, int foe, long long now);
    static void Rest(FieldBot& bot); // call this when the bot has no opponent any more; otherwise it walks on

private:
    std::map<int, MapPlace> placeOf; // by cid
    long long strikesAt = 0;
};

/// Accepts every duel, and fights it.
class Duellist {
public:
    void Hear(FieldBot& bot, const Bot::Message& message);
    bool Fight(Server& server, FieldBot& bot, long long now); // false if there is no duel

private:
    Brawler brawler;
    bool isInDuel = false;
};
