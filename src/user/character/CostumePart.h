#pragma once
#include "ground/data/tables/sets/ItemBaseType.h"
#include "user/character/CharacterLook.h"
#include "user/records/AppearanceValue.h"

#include <span>

class UserCharacterData;

/// One of the five places where a character wears a costume. It has two looks there: that of the worn item, and one
/// chosen from the costume book, which hides the first.
///     for (const CostumePart& part : CostumePart::All()) part.Choose(copy, {});
struct CostumePart {
    AppearCostumeType part;
    ItemBaseType type; // of the items that go there
    ITEM_POS slot;

    static std::span<const CostumePart> All();
    static const CostumePart* Of(ItemBaseType type); // null for what is no costume
    static const CostumePart* Of(ITEM_POS slot);     // null for any other slot

    AppearanceValue Worn(const UserCharacterData& character) const;
    AppearanceValue Chosen(const UserCharacterData& character) const;
    void Wear(UserCharacterData& character, AppearanceValue look) const;
    void Choose(UserCharacterData& character, AppearanceValue look) const;
};

namespace CostumeService {

/// Whether the playing character has chosen that look from the costume book.
bool IsEquipedBookCostume(int16_t appearID, ItemBaseType itemBaseType);

} // namespace CostumeService
