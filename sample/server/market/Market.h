#pragma once
#include "sample/server/account/Belongings.h"
#include "ground/data/tables/sets/E_GIFT_TYPE.h"

/// What is for sale, and what was: `world.Of<Market>()`.
struct Market {
    struct Listing {
        int64_t serial = 0;
        Account* seller = nullptr;
        E_GIFT_TYPE kind{};
        OwnedItem item; // or
        OwnedPet pet;
        int price = 0; // for all of it
        long long endsAt = 0;
        bool isSold = false;

        int Id() const { return kind == E_GIFT_TYPE::PET ? pet.id : item.id; }
    };
    std::list<Listing> all; // the newest first
    int64_t last = 0;
};
