#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "sample/server/World.h"

/// Gifts kept for an account until they are collected: `user.account->Of<Mailbox>()`.
struct Mailbox {
    struct Letter {
        GiftData gift;        // with serial number, sender and text
        long long endsAt = 0; // a month after the player can first see the gift
    };
    std::list<Letter> letters; // newest first
};

/// Puts a gift into an account's mailbox and shows its badge. The sender is `whois_id` or `senderName`, the text
/// `contents_id` or `contents`. The defaults are the post office and a standard text.
void SendLetter(World& world, Account& account, GiftData gift);
void KeepInMail(User& user, GiftData gift); // gifts that didn't fit
