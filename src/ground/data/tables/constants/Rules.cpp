/*
 * Maps item types, grindings, elements and jobs to the values that other features work with, and
 * has helpers for bit masks and rounding. The functions keep no state, and the mapping functions
 * have a fallback for values that they don't list.
 */
#include "ground/data/tables/constants/Rules.h"

#include <cmath>

namespace Constants {

ITEM_POS GetItemPosByItemType(ItemBaseType itemType) {
    using enum ItemBaseType;
    switch (itemType) {
    case SHIELD:
    case ASSIST_EQUIP: return ITEM_POS::SHIELD;
    case HELMET: return ITEM_POS::HELMET;
    case ARMOR: return ITEM_POS::ARMOR;
    case GLOVE: return ITEM_POS::GLOVES;
    case SHOES: return ITEM_POS::SHOES;
    case NECKLACE: return ITEM_POS::NECKLACE;
    case RING: return ITEM_POS::RING;
    case EARRING: return ITEM_POS::EARRING;
    case COSTUME_UPPER: return ITEM_POS::C_ARMOR;
    case COSTUME_HELMET: return ITEM_POS::C_HELMET;
    case COSTUME_CLOAK: return ITEM_POS::C_CAPE;
    case COSTUME_WEAPON: return ITEM_POS::C_WEAPON;
    case COSTUME_LOWER: return ITEM_POS::C_PANTS;
    // Weapons are recognised by range, so ONE_HAND_SWORD to GUN must stay contiguous in the enum,
    // with no other type between them.
    default: return itemType >= ONE_HAND_SWORD && itemType <= GUN ? ITEM_POS::WEAPON : ITEM_POS::INVEN;
    }
}

// Subtracting 1 keeps the fifth grinding in the step of the first: 5 gives 4 / 5 + 2 = 2, and 6
// gives 5 / 5 + 2 = 3.
int GetGrindLevel(int grind) { return grind <= 0 ? 1 : grind > 15 ? 5 : (grind - 1) / 5 + 2; }

// Not symmetrical: WIND and EARTH point to each other, but WATER, DARK and FIRE form a ring.
AttributeType GetDecompensatedAttributeName(AttributeType attribute) {
    using enum AttributeType;
    switch (attribute) {
    case WATER: return DARK;
    case FIRE: return WATER;
    case WIND: return EARTH;
    case EARTH: return WIND;
    case DARK: return FIRE;
    default: return NONE;
    }
}

eMapEventReqCharClass ConvertMapEventReqCharClass(JobBaseType job) {
    const bool firstJob = job >= JobBaseType::WARRIOR && job <= JobBaseType::EXPLORER;
    return firstJob ? eMapEventReqCharClass::FIRST_ALLCLASS : eMapEventReqCharClass::ALL;
}

bool HasBit(eMapEventRequireWhen thisEvtRequireWhen, eMapEventRequireWhen cEvtRequireWhen) {
    const int wanted = static_cast<int>(cEvtRequireWhen);
    // Comparing with the wanted bits, not with 0, demands all of them. A wanted value of 0
    // therefore matches everything.
    return (static_cast<int>(thisEvtRequireWhen) & wanted) == wanted;
}

// With a factor of 100, 0.125 becomes 12.5, then 12, then 0.12. The factor must not be 0.
float MathRound(float value, float factor) { return std::nearbyint(value * factor) / factor; }

} // namespace Constants
