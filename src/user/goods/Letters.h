#pragma once
#include "ground/core/PerHero.h"
#include "ground/data/tables/items/GiftData.h"

class GSObject;

/// How often he has looked into his mailbox: with the next time, what was told of a letter is no news any more.
inline PerAccount<int> mailboxVisits;

// The letters of the mailbox, in the shapes of its three views. They add nothing to the record but how it is read.

struct LetterGiftData : GiftData {
    explicit LetterGiftData(const GSObject& letter);
};
struct TicketGiftData : GiftData {
    explicit TicketGiftData(const GSObject& letter);
};
struct BuddyPointGiftData : GiftData {
    explicit BuddyPointGiftData(const GSObject& letter);
};
