#pragma once
#include "ground/data/tables/sets/ItemBaseType.h"
#include "user/character/CharacterLook.h"
#include "user/records/AppearanceValue.h"

#include <span>

class UserCharacterData;

/// One of the five slots for costumes. Each has two looks: that of the worn item, and one chosen from the costume book,
/// which hides the other.
///     for (const CostumePart& part : CostumePart::All()) part.Choose(copy, {});
struct CostumePart {
    AppearCostumeType part;
    ItemBaseType type; // the items for this slot
    ITEM_POS slot;

    static std::span<const CostumePart> All();
    static const CostumePart* Of(ItemBaseType type); // null if it isn't a costume
    static const CostumePart* Of(ITEM_POS slot);     // null if it isn't a costume slot

    AppearanceValue Worn(const UserCharacterData& character) const;
    AppearanceValue Chosen(const UserCharacterData& character) const;
    void Wear(UserCharacterData& character, AppearanceValue look) const;
    void Choose(UserCharacterData& character, AppearanceValue look) const;
};

namespace CostumeService {

/// Whether the hero shows this look from the costume book.
bool IsEquipedBookCostume(int16_t appearID, ItemBaseType itemBaseType);

} // namespace CostumeService
