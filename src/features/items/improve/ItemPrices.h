#pragma once

struct PetGradeData;

/// Gold prices for improving items. The client shows them, and the server charges them.
struct ItemPrices {
    bool flat;                  // in some editions, kind and levels don't matter
    const PetGradeData& prices; // row for the item's grade
    enum { Normal, Soul, Valkyrie } kind;
    int itemLevel, enchantCount, grindingCount;

    int Enchant(int materialCount) const;
    int Upgrade() const;
    int Grinding() const; // without the guild's discount
};
