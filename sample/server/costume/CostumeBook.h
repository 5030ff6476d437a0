#pragma once
#include "ground/data/tables/sets/ItemBaseType.h"
#include "sample/server/account/Belongings.h"
#include "user/records/AppearanceValue.h"

struct ItemData_DB;

/// The looks that an account has collected: `user.account->Of<CostumeBook>()`.
struct CostumeBook {
    struct Entry {
        int count = 0, score = 0;
    };
    struct Look {
        int16_t color = 0;
        std::map<int, Entry> items; // that have the look
    };
    std::map<std::pair<ItemBaseType, int16_t>, Look> looks;
    int score = 0, rewardedLevel = 0;
    int Level() const;
    /// A costume of that kind, with the points that it brings.
    void Add(const ItemData_DB& kind, int16_t color, int points);
};

/// What a character shows in place of its costumes: `character.Of<ChosenLooks>()`.
struct ChosenLooks {
    std::map<ItemBaseType, AppearanceValue> looks;
};

/// What shows of a character's costumes there.
AppearanceValue ShownCostume(const OwnedCharacter& character, ITEM_POS slot);

/// Fills a book with the first so many costumes of the world.
void CollectLooks(CostumeBook& book, size_t costumes);
