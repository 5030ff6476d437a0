#pragma once
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "sample/server/User.h"

/// The nightmare season: `world.Of<NightmareSeason>()`. Odd ones are white, even ones black; 0 is none. Each lasts a
/// week, and the next follows at once.
struct NightmareSeason {
    int sequence = 2;
    long long end = 0; // by the world's clock; it is set when someone first asks
    static NightmareSeason& Of(World& world);
};

/// Counts for the nightmare quests of the account. Gives the steps as a message's "nq" tells them; null if none was
/// taken.
std::shared_ptr<GSArray> CountForNightmare(User& user, eQuestCompleteType kind, int target);

int MorphSeedsOf(User& user); // of the season
