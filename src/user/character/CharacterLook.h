#pragma once
#include "ground/core/NamedEnum.h"

/// The part of a character's look that changed.
NAMED_ENUM(CharacterChangeEventType, int,
    FirstWeapon, FirstWeaponGrind, SecondWeapon, SecondWeaponGrind,
    Helmet, Hair, HairColor, Face, UpperBodyArmor, LowerBodyArmor,
    CostumeHelmet, CostumeHelmetColor, CostumeCape, CostumeCapeColor,
    CostumeUpperBody, CostumeUpperBodyColor, CostumeLowerBody, CostumeLowerBodyColor,
    ACostumeHelmet, ACostumeHelmetColor, ACostumeCape, ACostumeCapeColor,
    ACostumeUpperBody, ACostumeUpperBodyColor, ACostumeLowerBody, ACostumeLowerBodyColor,
    CostumeWeapon, CostumeWeaponColor, ACostumeWeapon, ACostumeWeaponColor,
)

NAMED_ENUM(AppearCostumeType, int, Helmet = 0, Upper_Armor = 1, Lower_Armor = 2, Cape = 3, Weapon = 4)

/// The fields of UserCharacterData that define the look: property, type, and the change that its setter reports.
/// Weapons are item ids, costumes are appearance codes; 0 is none. An appearance costume (A...) hides the worn one.
#define LOOK_FIELDS(ROW)                                   \
    ROW(Face, int, Face)                                   \
    ROW(Hair, int, Hair)                                   \
    ROW(Hair_color, uint8_t, HairColor)                    \
    ROW(PrimaryWeapon, int, FirstWeapon)                   \
    ROW(PrimaryWeaponGrind, int, FirstWeaponGrind)         \
    ROW(SecondaryWeapon, int, SecondWeapon)                \
    ROW(SecondaryWeaponGrind, int, SecondWeaponGrind)      \
    ROW(Costume_Helmet, int, CostumeHelmet)                \
    ROW(Costume_Cape, int, CostumeCape)                    \
    ROW(Costume_Upper_Armor, int, CostumeUpperBody)        \
    ROW(Costume_Lower_Armor, int, CostumeLowerBody)        \
    ROW(Costume_Weapon, int, CostumeWeapon)                \
    ROW(HelmetColor, int16_t, CostumeHelmetColor)          \
    ROW(CapeColor, int16_t, CostumeCapeColor)              \
    ROW(UpperArmorColor, int16_t, CostumeUpperBodyColor)   \
    ROW(LowerArmorColor, int16_t, CostumeLowerBodyColor)   \
    ROW(WeaponColor, int16_t, CostumeWeaponColor)          \
    ROW(ACostume_Helmet, int, ACostumeHelmet)              \
    ROW(ACostume_Cape, int, ACostumeCape)                  \
    ROW(ACostume_Upper_Armor, int, ACostumeUpperBody)      \
    ROW(ACostume_Lower_Armor, int, ACostumeLowerBody)      \
    ROW(ACostume_Weapon, int, ACostumeWeapon)              \
    ROW(AHelmetColor, int16_t, ACostumeHelmetColor)        \
    ROW(ACapeColor, int16_t, ACostumeCapeColor)            \
    ROW(AUpperArmorColor, int16_t, ACostumeUpperBodyColor) \
    ROW(ALowerArmorColor, int16_t, ACostumeLowerBodyColor) \
    ROW(AWeaponColor, int16_t, ACostumeWeaponColor)

/// The costume slots in the order of AppearCostumeType: the properties for costume and colour, the AppearanceGroup, the
/// ItemBaseType for this slot, and the changes reported for the costume and its colour.
#define COSTUME_SLOTS(ROW)                                                                                       \
    ROW(Costume_Helmet, HelmetColor, HELMET, COSTUME_HELMET, CostumeHelmet, CostumeHelmetColor)                  \
    ROW(Costume_Upper_Armor, UpperArmorColor, UPPERBODY, COSTUME_UPPER, CostumeUpperBody, CostumeUpperBodyColor) \
    ROW(Costume_Lower_Armor, LowerArmorColor, LOWERBODY, COSTUME_LOWER, CostumeLowerBody, CostumeLowerBodyColor) \
    ROW(Costume_Cape, CapeColor, CAPE, COSTUME_CLOAK, CostumeCape, CostumeCapeColor)                             \
    ROW(Costume_Weapon, WeaponColor, WEAPON, COSTUME_WEAPON, CostumeWeapon, CostumeWeaponColor)
