#pragma once
#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/housing/House.h"

/// Everything for sale or sold: `world.Of<Market>()`.
struct Market {
    struct Listing {
        int64_t serial = 0;
        Account* seller = nullptr;
        E_GIFT_TYPE kind{};
        OwnedItem item; // `kind` tells which of `item`, `pet` and `piece` is used
        OwnedPet pet;
        House::Furniture piece;
        int price = 0; // for all pieces together
        long long endsAt = 0;
        bool isSold = false;

        int Id() const {
            return kind == E_GIFT_TYPE::PET ? pet.id : kind == E_GIFT_TYPE::FURNI_ITEM ? piece.id : item.id;
        }
    };
    std::list<Listing> all; // newest first
    int64_t last = 0;

    Listing& Add(World& world, Listing listing); // the goods are on offer until the market's time limit
};

/// Gives the user the listed goods, and returns them in the client's format.
Record HandOver(User& user, const Market::Listing& listing);
/// Completes a sale: informs the seller, and mails the price.
void Settle(World& world, Market::Listing& listing);
/// For `./play`: adds a simulated trader, who also buys players' goods at fair prices.
void StockTheMarket(World& world);
