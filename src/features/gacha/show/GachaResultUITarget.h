#pragma once
#include "ground/core/NamedEnum.h"

struct ItemGameData;
struct PetGameData;

/// Something drawn, as the capsule machine shows it: `id` is an item's or a pet's; for a currency it is the amount.
struct GachaResultUITarget {
    enum class CapsuleType : int { Normal, Gold, Purple, Bonus, Item1, Item2, Item3, Pet1, Pet2 };
    enum class TargetType : int { Pet, Item, Dia, Mileage, BuddyPoint, Gold };

    // Its capsule tells its grade, or its tier. A bonus has one of its own.
    GachaResultUITarget(const ItemGameData& itemData, int count, bool isBonus, bool showNotificationMark,
                        bool useTierMode);
    GachaResultUITarget(const PetGameData& petData, bool isBonus, bool useTierMode);
    GachaResultUITarget(uint8_t giftType, int value, bool isBonus, bool useTier);

    CapsuleType capsuleType = CapsuleType::Normal;
    TargetType targetType;
    int id;
    int count = 0;                     // of items
    bool showNotificationMark = false; // an item that the list also tells of in the field

    const char* CapsuleSprite() const;
    bool IsPrecious() const; // it gets the second of two effects
};
