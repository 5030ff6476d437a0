#pragma once
#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/housing/House.h"

/// What is for sale, and what was: `world.Of<Market>()`.
struct Market {
    struct Listing {
        int64_t serial = 0;
        Account* seller = nullptr;
        E_GIFT_TYPE kind{};
        OwnedItem item; // or
        OwnedPet pet;
        House::Furniture piece;
        int price = 0; // for all of it
        long long endsAt = 0;
        bool isSold = false;

        int Id() const {
            return kind == E_GIFT_TYPE::PET ? pet.id : kind == E_GIFT_TYPE::FURNI_ITEM ? piece.id : item.id;
        }
    };
    std::list<Listing> all; // the newest first
    int64_t last = 0;

    Listing& Add(World& world, Listing listing); // for as long as the market keeps things
};

/// Gives what a listing holds to the user, and returns it as the client is told.
Record HandOver(User& user, const Market::Listing& listing);
/// It has been bought: the seller hears of it, and gets the price by mail.
void Settle(World& world, Market::Listing& listing);
/// In `./play`: sellers of the world's own, who also buy what the player offers at a fair price.
void StockTheMarket(World& world);
