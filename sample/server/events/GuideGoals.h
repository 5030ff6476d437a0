#pragma once
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "sample/server/User.h"

/// The guide quests of an account: `user.account->Of<GuideGoals>()`.
struct GuideGoals {
    static constexpr int Most = 80;
    std::array<uint8_t, Most / 4> states{}; // two bits per goal: cleared, rewarded
    std::map<int, int> counts;              // by the goal's position

    bool Is(int place, int bit) const { return states[place / 4] >> (place % 4 * 2 + bit) & 1; }
    void Mark(int place, int bit) { states[place / 4] |= static_cast<uint8_t>(1 << (place % 4 * 2 + bit)); }
    enum Bit { Cleared, Rewarded };
};

void CountGuideGoals(User& user, eQuestCompleteType what, int times);
