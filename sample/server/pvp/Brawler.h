#pragma once
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/Room.h"

/// How a bot fights: it walks up to its foe and strikes, if he doesn't stand on a ledge above. It knows the others'
/// places from their steps.
class Brawler {
public:
    static constexpr int ReachUp = 120;      // pixels
    static constexpr long long Pause = 1500; // milliseconds from blow to blow
    int reach = 90;                          // pixels; with equal ones several would stand in a heap

    void Watch(const Bot::Message& message);
    void Fight(FieldBot& bot, int foe, long long now);

private:
    std::map<int, MapPlace> placeOf; // by cid
    int way = 0;
    long long strikesAt = 0;
};

/// One that takes every challenge to a duel, and fights it.
class Duellist {
public:
    void Hear(FieldBot& bot, const Bot::Message& message, long long now);
    bool Fight(FieldBot& bot, long long now); // false without a duel

private:
    static constexpr long long Countdown = 3500, Patience = 120'000; // milliseconds
    Brawler brawler;
    int opponent = 0;
    long long beginsAt = 0;
};
