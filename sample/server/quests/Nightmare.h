#pragma once
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "sample/server/User.h"

/// The nightmare season: `world.Of<NightmareSeason>()`. Odd ones are white, even ones black; 0 means none. Each lasts a
/// week, and the next one follows immediately.
struct NightmareSeason {
    int sequence = 2;
    long long end = 0; // by the world's clock; set on first use
    static NightmareSeason& Of(World& world);
};

/// Counts an action for the account's nightmare quests. Returns the progress in the format of a message's "nq"; null if
/// there is none.
std::shared_ptr<GSArray> CountForNightmare(User& user, eQuestCompleteType kind, int target);

int MorphSeedsOf(User& user); // for the current season
