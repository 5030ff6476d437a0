#pragma once
#include "ground/data/tables/sets/PayType.h"
#include "sample/server/User.h"

/// Takes a price from the balance in that currency, or refuses with the currency's own code.
void Charge(User& user, ePayType currency, int price);

/// A balance that Charge can take from. A feature adds its own from its own file:
///     static const Purse seeds(ePayType::MORPH_SEED, [](User& user, int price) { ... });
struct Purse {
    using Spend = void (*)(User& user, int price);
    Purse(ePayType currency, Spend spend); // throws if the currency has one
};
