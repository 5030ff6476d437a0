/*
 * Searches the whole recipe table for recipes that need an item and collects their results in
 * table order, empty if there are none.
 */
#include "features/detail/ItemUsages.h"

#include "ground/data/tables/items/MakeDataManager.h"

std::vector<GiftData> ItemsCraftedFrom(int itemId) {
    std::vector<GiftData> made;
    for (const MakeData* recipe : MakeDataManager::Instance()->GetMakeDataList()) {
        const auto materials = MakeDataManager::SetMaterialList(*recipe);
        const auto isIt = [=](const auto& material) { return material.first == itemId; };
        if (recipe->make_type != MakeData::Recipe || std::ranges::none_of(materials, isIt)) continue;
        const GiftData gift(recipe->object_type, recipe->object_id, recipe->object_size);
        const auto isSame = [&](const GiftData& other) {
            return other.gift == gift.gift && other.item_count == gift.item_count;
        };
        // Two recipes for 5 of the same potion leave one entry, while 5 and 10 leave two. Other
        // kinds are added even if an equal entry exists.
        if (gift.Kind() != E_GIFT_TYPE::HP_POTION || std::ranges::none_of(made, isSame)) made.push_back(gift);
    }
    return made;
}
