#pragma once
#include "ground/data/tables/sets/PayType.h"
#include "sample/server/User.h"

/// Takes the price from the balance in that currency. Refuses with that currency's own code if there isn't enough.
void Charge(User& user, ePayType currency, int price);

/// Refuses like Charge, but takes nothing. Call it if something else can still refuse the purchase.
void RequireFunds(User& user, ePayType currency, int price);

/// Defines a balance that Charge can take from. Features add their own in their own files.
struct Purse {
    struct Funds {
        int64_t held;
        const ResultCode* shortage; // refusal if the price is higher
    };
    using Held = Funds (*)(User& user);
    using Spend = void (*)(User& user, int price); // called only if the balance is high enough
    Purse(ePayType currency, Held held, Spend spend); // throws if the currency already has one
};
