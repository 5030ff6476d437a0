#include "features/items/improve/ItemPrices.h"

#include "ground/data/tables/pets/PetGradeData.h"

int ItemPrices::Enchant(int materialCount) const {
    if (flat) return materialCount * prices.item_enchant;
    switch (kind) {
    case Soul: return materialCount * (prices.item_enchant_soul + prices.item_enchant_soul_2 * enchantCount);
    case Valkyrie:
        return materialCount * (prices.item_enchant_valkyrie + prices.item_enchant_valkyrie_2 * enchantCount);
    default: return materialCount * (prices.item_enchant * itemLevel + prices.item_enchant_2 * enchantCount);
    }
}

int ItemPrices::Upgrade() const {
    if (flat) return prices.item_upgrade_enchant;
    switch (kind) {
    case Soul: return prices.item_upgrade_enchant_soul;
    case Valkyrie: return prices.item_upgrade_enchant_valkyrie;
    default: return prices.item_upgrade_enchant + prices.item_upgrade_enchant_2 * (itemLevel / 5);
    }
}

int ItemPrices::Grinding() const {
    if (flat) return prices.item_grinding * (grindingCount / 3 + 1);
    const int step = (grindingCount - 1) / 5; // 0 for the first grindings
    switch (kind) {
    case Soul: return prices.item_grinding_soul * itemLevel + prices.item_grinding_soul_2 * step;
    case Valkyrie: return prices.item_grinding_valkyrie * itemLevel + prices.item_grinding_valkyrie_2 * step;
    default: return prices.item_grinding * itemLevel + prices.item_grinding_2 * step * (itemLevel / 5 + 1);
    }
}
