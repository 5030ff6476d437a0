#pragma once
#include "ground/data/tables/items/OptionType.h"
#include "sample/server/User.h"

struct OptionData;
struct OwnedCharacter;

/// The titles of a character: `character.Of<Titles>()`.
struct Titles {
    int worn = 0;                                            // 0: none
    std::vector<uint8_t> granted = std::vector<uint8_t>(32); // one bit per title_mem_index

    bool Grant(int id); // false if already granted
};

/// The bonuses of the worn title.
std::vector<const OptionData*> TitleOptions(const OwnedCharacter& character);
