#pragma once
#include "ground/core/PerHero.h"
#include "ground/data/tables/items/GiftData.h"

#include <functional>

class GSObject;

/// How often the player has opened the mailbox. A message about new mail is outdated if this has changed since the mail
/// arrived.
inline PerAccount<int> mailboxVisits;

// Tells the player about new mail, with a badge and a message. `then` is called after the player has closed the
// message.

void TellOfMail(const std::string& text, std::function<void()> then = {});
void TellOfMail(int textId, std::function<void()> then = {});
void TellOfFullBag(int mailed, std::function<void()> then = {}); // for `mailed` things that didn't fit into the bag

// The mail in the mailbox, in a class for each of its three pages. They only differ in how they read the record.

struct LetterGiftData : GiftData {
    explicit LetterGiftData(const GSObject& letter);
};
struct TicketGiftData : GiftData {
    explicit TicketGiftData(const GSObject& letter);
};
struct BuddyPointGiftData : GiftData {
    explicit BuddyPointGiftData(const GSObject& letter);
};
