#pragma once

struct PetGradeData;

/// The gold that a step takes off whoever improves an item. The client shows these prices, the server asks for them.
struct ItemPrices {
    bool flat;                  // some editions leave the item's kind and levels out
    const PetGradeData& prices; // the row of its grade
    enum { Normal, Soul, Valkyrie } kind;
    int itemLevel, enchantCount, grindingCount;

    int Enchant(int materialCount) const;
    int Upgrade() const;
    int Grinding() const; // before the guild's discount
};
