#pragma once
#include "sample/server/account/Belongings.h"

/// The storage shared by the account's characters: `user.account->Of<Storage>()`.
struct Storage {
    std::list<OwnedItem> items;
    std::list<OwnedPet> pets;
    int16_t bought = 0;

    int Size() const;
    int Free() const { return Size() - static_cast<int>(items.size() + pets.size()); }
};
