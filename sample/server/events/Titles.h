#pragma once
#include "ground/data/tables/items/OptionType.h"
#include "sample/server/User.h"

struct OptionData;
struct OwnedCharacter;

/// The titles of a character: `character.Of<Titles>()`.
struct Titles {
    int worn = 0;                                            // 0 is none
    std::vector<uint8_t> granted = std::vector<uint8_t>(32); // a bit for each title_mem_index

    bool Grant(int id); // false if it has that one already
};

/// What the worn title gives.
std::vector<const OptionData*> TitleOptions(const OwnedCharacter& character);
