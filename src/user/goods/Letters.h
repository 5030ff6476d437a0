#pragma once
#include "ground/data/tables/items/GiftData.h"

class GSObject;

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
