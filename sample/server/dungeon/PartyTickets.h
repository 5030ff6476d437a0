#pragma once
#include "ground/data/tables/dungeons/DungeonData.h"
#include "sample/server/User.h"

/// A character's tickets for party dungeons, refilled every day.
struct PartyTickets {
    int party = 0, event = 0;

    static PartyTickets& Of(User& user);
    int& For(DungeonData::Type type) { return type == DungeonData::Type::EventMultiDungeon ? event : party; }
    static bool AreAskedFor(const DungeonData& dungeon);
    bool Allow(const DungeonData& dungeon) { return !AreAskedFor(dungeon) || For(dungeon.DungeonType()) > 0; }
    SAVED_FIELDS(party, event, day)

private:
    long long day = -1;
};

/// An account's runs with a bonus that are left today, and how often it has bought tickets today.
struct PartyExtras {
    int bonuses = 0, resets = 0, eventResets = 0;

    static PartyExtras& Of(User& user);
    SAVED_FIELDS(bonuses, resets, eventResets, day)

private:
    long long day = -1;
};
