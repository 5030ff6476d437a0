#pragma once
#include "ground/core/PerHero.h"
#include "ground/data/tables/items/GiftData.h"

#include <functional>

class GSObject;

/// How often he has looked into his mailbox: with the next time, what was told of a letter is no news any more.
inline PerAccount<int> mailboxVisits;

// Something waits in the mailbox: its badge shows, and a message says so. `then` follows the message's OK.

void TellOfMail(const std::string& text, std::function<void()> then = {});
void TellOfMail(int textId, std::function<void()> then = {});
void TellOfFullBag(int mailed, std::function<void()> then = {}); // so many things had no room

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
