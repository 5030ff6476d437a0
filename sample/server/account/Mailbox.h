#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "sample/server/World.h"

/// What is kept for an account until it is fetched: `user.account->Of<Mailbox>()`.
struct Mailbox {
    struct Letter {
        GiftData gift;        // with its serial, sender and text
        long long endsAt = 0; // a month after he could first have read it
    };
    std::list<Letter> letters; // the newest first
};

/// Puts a gift into the mailbox of an account and lights its alarm. It is from `whois_id` or `senderName`, and says
/// `contents_id` or `contents`; without any of them the post office brings it.
void SendLetter(World& world, Account& account, GiftData gift);
void KeepInMail(User& user, GiftData gift); // what there was no room for
