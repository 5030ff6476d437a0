#pragma once
#include "game/user/records/AppearanceValue.h"
#include "ground/data/tables/sets/ItemBaseType.h"
#include "sample/server/account/Belongings.h"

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
};

/// What a character shows in place of its costumes: `character.Of<ChosenLooks>()`.
struct ChosenLooks {
    std::map<ItemBaseType, AppearanceValue> looks;
};

/// What shows of a character's costumes there.
AppearanceValue ShownCostume(const OwnedCharacter& character, ITEM_POS slot);
