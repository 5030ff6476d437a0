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
        std::map<int, Entry> items; // items with this look
    };
    std::map<std::pair<ItemBaseType, int16_t>, Look> looks;
    int score = 0, rewardedLevel = 0;
    int Level() const;
    /// Registers a costume of that kind, for that many points.
    void Add(const ItemData_DB& kind, int16_t color, int points);
};

/// The looks that a character shows instead of its costumes: `character.Of<ChosenLooks>()`.
struct ChosenLooks {
    std::map<ItemBaseType, AppearanceValue> looks;
};

/// What others see in that slot: the chosen look, or else the costume.
AppearanceValue ShownCostume(const OwnedCharacter& character, ITEM_POS slot);

/// Registers the first `costumes` costumes in the item table.
void CollectLooks(CostumeBook& book, size_t costumes);
