#pragma once
#include "ground/data/tables/sets/PayType.h"
#include "sample/server/User.h"

/// Takes the price from the balance in that currency. Refuses with that currency's own code if there isn't enough.
void Charge(User& user, ePayType currency, int price);

/// Defines a balance that Charge can take from. Features add their own in their own files:
///     static const Purse seeds(ePayType::MORPH_SEED, [](User& user, int price) { ... });
struct Purse {
    using Spend = void (*)(User& user, int price);
    Purse(ePayType currency, Spend spend); // throws if the currency already has one
};
