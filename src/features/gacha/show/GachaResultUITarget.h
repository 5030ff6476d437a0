#pragma once
#include "ground/core/NamedEnum.h"

struct ItemGameData;
struct PetGameData;

/// A prize for the capsule machine. `id` is the id of an item or a pet; for a currency, it is the amount.
struct GachaResultUITarget {
    enum class CapsuleType : int { Normal, Gold, Purple, Bonus, Item1, Item2, Item3, Pet1, Pet2 };
    enum class TargetType : int { Pet, Item, Dia, Mileage, BuddyPoint, Gold };

    // The capsule's look depends on the grade or tier; a bonus has its own.
    GachaResultUITarget(const ItemGameData& itemData, int count, bool isBonus, bool showNotificationMark,
                        bool useTierMode);
    GachaResultUITarget(const PetGameData& petData, bool isBonus, bool useTierMode);
    GachaResultUITarget(uint8_t giftType, int value, bool isBonus, bool useTier);

    CapsuleType capsuleType = CapsuleType::Normal;
    TargetType targetType;
    int id;
    int count = 0;                     // number of items
    bool showNotificationMark = false; // whether the list also announces the item in the field

    const char* CapsuleSprite() const;
    bool IsPrecious() const; // whether the capsule has the more splendid effects
};
