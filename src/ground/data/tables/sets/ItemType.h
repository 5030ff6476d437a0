/*
 * Describes each type of item by its key, the group that decides its appearance and the way it is
 * consumed. An item number or a weapon type is turned into a key and looked up, and the row found
 * then answers whether the item is a weapon, defence or accessory. Row names and keys can differ:
 * PORTION has the key POTION, and COSTUME_UPPER_NO_DRY has C_ARMOR_NO_DRY. Weapon types convert to
 * item types and back by plain casts, so the two enums must keep the same numbers for weapons.
 */
#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/core/ValueSets.h"
#include "ground/data/tables/sets/ItemBaseType.h"

// CHEST_BOX is the only type to Open. The name of an item doesn't settle the choice:
// HP_POTION_ITEM is Use, but PORTION and REVIVE_ITEM are Unconsumable.
enum class ConsumeType : int { Unconsumable = 0, Open = 1, Use = 2 };

/// Name, ItemBaseType, AppearanceGroup, ConsumeType. COSTUME_RING has no row.
#define ITEM_TYPES(ROW) \
    ROW(NONE, NONE, NONE, Unconsumable) \
    ROW(ONE_HAND_SWORD, ONE_HAND_SWORD, WEAPON, Unconsumable) \
    ROW(BLUNT_WEAPON, BLUNT_WEAPON, WEAPON, Unconsumable) \
    ROW(KNUCKLES, KNUCKLES, WEAPON, Unconsumable) \
    ROW(TWO_HAND_SWORD, TWO_HAND_SWORD, WEAPON, Unconsumable) \
    ROW(SPEAR, SPEAR, WEAPON, Unconsumable) \
    ROW(WAND, WAND, WEAPON, Unconsumable) \
    ROW(SHORT_SWORD, SHORT_SWORD, WEAPON, Unconsumable) \
    ROW(BOW, BOW, WEAPON, Unconsumable) \
    ROW(CROSS_BOW, CROSS_BOW, WEAPON, Unconsumable) \
    ROW(TWO_SWORD, TWO_SWORD, WEAPON, Unconsumable) \
    ROW(GUITAR, GUITAR, WEAPON, Unconsumable) \
    ROW(GUN, GUN, WEAPON, Unconsumable) \
    ROW(SHIELD, SHIELD, DEFENCE, Unconsumable) \
    ROW(ASSIST_EQUIP, ASSIST_EQUIP, DEFENCE, Unconsumable) \
    ROW(HELMET, HELMET, DEFENCE, Unconsumable) \
    ROW(ARMOR, ARMOR, DEFENCE, Unconsumable) \
    ROW(GLOVE, GLOVE, DEFENCE, Unconsumable) \
    ROW(SHOES, SHOES, DEFENCE, Unconsumable) \
    ROW(NECKLACE, NECKLACE, ACCESSORY, Unconsumable) \
    ROW(RING, RING, ACCESSORY, Unconsumable) \
    ROW(EARRING, EARRING, ACCESSORY, Unconsumable) \
    ROW(PORTION, POTION, NONE, Unconsumable) \
    ROW(COSTUME_UPPER, COSTUME_UPPER, UPPERBODY, Unconsumable) \
    ROW(COSTUME_HELMET, COSTUME_HELMET, HELMET, Unconsumable) \
    ROW(COSTUME_CLOAK, COSTUME_CLOAK, CAPE, Unconsumable) \
    ROW(COSTUME_WEAPON, COSTUME_WEAPON, WEAPON, Unconsumable) \
    ROW(ITEM_PUZZLE, ITEM_PUZZLE, NONE, Unconsumable) \
    ROW(PET_ATTR, PET_ATTR, NONE, Unconsumable) \
    ROW(ITEM_ETC, ITEM_ETC, NONE, Unconsumable) \
    ROW(CHEST_BOX, CHEST_BOX, NONE, Open) \
    ROW(CHEST_KEY, CHEST_KEY, NONE, Unconsumable) \
    ROW(COSTUME_LOWER, COSTUME_LOWER, LOWERBODY, Unconsumable) \
    ROW(COSTUME_DYING, COSTUME_DYING, NONE, Unconsumable) \
    ROW(COSTUME_RANDOM_DYING, COSTUME_RANDOM_DYING, NONE, Unconsumable) \
    ROW(CALL_NAME, CALL_NAME, NONE, Use) \
    ROW(SOCIAL_MOTION, SOCIAL_MOTION, NONE, Use) \
    ROW(REVIVE_ITEM, REVIVE_ITEM, NONE, Unconsumable) \
    ROW(BUFF_ITEM, BUFF_ITEM, NONE, Use) \
    ROW(RESET_DAY_DUNGEON_ITEM, RESET_DAY_DUNGEON_ITEM, NONE, Use) \
    ROW(RESET_INF_DUNGEON_ITEM, RESET_INF_DUNGEON_ITEM, NONE, Use) \
    ROW(RESET_GRIDING_ITEM, RESET_GRIDING_ITEM, NONE, Use) \
    ROW(RESET_CHARISTIC_ITEM, RESET_CHARISTIC_ITEM, NONE, Use) \
    ROW(RAND_HAIR_ITEM, RAND_HAIR_ITEM, NONE, Use) \
    ROW(RAND_FACE_ITEM, RAND_FACE_ITEM, NONE, Use) \
    ROW(MULTIDUNGEON_TICKET, MULTIDUNGEON_TICKET, NONE, Use) \
    ROW(COSTUME_UPPER_NO_DRY, C_ARMOR_NO_DRY, UPPERBODY, Unconsumable) \
    ROW(SELECTABLE_TICKET_ITEM, SELECTABLE_TICKET_ITEM, NONE, Use) \
    ROW(EVENT_MULTIDUNGEON_TICKET, EVENT_MULTIDUNGEON_TICKET, NONE, Use) \
    ROW(COSTUME_LOWER_NO_DRY, C_PANTS_NO_DRY, LOWERBODY, Unconsumable) \
    ROW(SKILL_POINT_ITEM, SKILL_UPGRADE_TICKET, NONE, Use) \
    ROW(EVENT_BOX_GACHA_TICKET, EVENT_GACHA_TICKET, NONE, Unconsumable) \
    ROW(HOT_TIME_ITEM, HOT_TIME_ITEM, NONE, Use) \
    ROW(CHANGE_OPTION_ITEM, CHANGE_OPTION_ITEM, NONE, Use) \
    ROW(CHANGE_SPECIFIC_OPTION, CHANGE_SPECIFIC_OPTION, NONE, Use) \
    ROW(TRADE_ITEM, TRADE_ITEM, NONE, Use) \
    ROW(CHANGE_NAME_ITEM, CHANGE_NAME_ITEM, NONE, Use) \
    ROW(HP_POTION_ITEM, HP_POTION_ITEM, NONE, Use) \
    ROW(RAND_ITEM, RAND_ITEM, NONE, Use) \
    ROW(PACK_BOX_ITEM, PACK_BOX_ITEM, NONE, Use) \
    ROW(REPUTE_ITEM, REPUTE_ITEM, NONE, Use) \
    ROW(PET_EQUIP_ITEM, PET_EQUIP_ITEM, WEAPON, Unconsumable) \
    ROW(HONER_POINT_ITEM, HONER_POINT_ITEM, WEAPON, Unconsumable) \
    ROW(SEED_ITEM, SEED_ITEM, NONE, Unconsumable) \
    ROW(FRUIT_ITEM, FRUIT_ITEM, NONE, Unconsumable) \
    ROW(ACCELERANT_ITEM, ACCELERANT_ITEM, NONE, Unconsumable) \
    ROW(BLU_DIA_ITEM, BLU_DIA_ITEM, NONE, Unconsumable) \
    ROW(COSTUME_MATERIAL, COSTUME_MATERIAL, NONE, Unconsumable) \
    ROW(FOOD_ITEM, FOOD_ITEM, NONE, Use) \
    ROW(NOT_BREAK_GRIDING_ITEM, NOT_BREAK_GRIDING_ITEM, NONE, Unconsumable) \
    ROW(MARRY_RING, MARRY_RING, NONE, Unconsumable) \
    ROW(MARRY_LOVE_POTION, MARRY_LOVE_POTION, NONE, Unconsumable) \
    ROW(MARRY_OBLIVION_POTION, MARRY_OBLIVION_POTION, NONE, Unconsumable) \
    ROW(MOTION_ITEM, MOTION_ITEM, NONE, Unconsumable) \
    ROW(MAIN_CHARACTER_CHANGE_ITEM, MAIN_CHARACTER_CHANGE_ITEM, NONE, Use) \
    ROW(GENDER_CHANGE_ITEM, GENDER_CHANGE_ITEM, NONE, Use) \
    ROW(PORTAL_ITEM, PORTAL_ITEM, NONE, Use) \
    ROW(PUZZLE_TOTAL_INIT, PUZZLE_TOTAL_INIT, NONE, Use) \
    ROW(PUZZLE_OPTION_INIT, PUZZLE_OPTION_INIT, NONE, Use) \
    ROW(MEGAPHONE_ITEM, MEGAPHONE, NONE, Use) \
    ROW(GACHA_ITEM, GACHA_ITEM, NONE, Use)

/// A type of item. Weapons have the same numbers as in WeaponType.
struct ItemType : EnumBaseTypeDic<ItemType, ItemBaseType, AppearanceGroup> {
    // Also decides the three checks below. Costumes have the group of the body part they cover, so
    // COSTUME_HELMET is HELMET and COSTUME_CLOAK is CAPE, while the equipment HELMET is DEFENCE.
    AppearanceGroup appearanceGroup; // how the item is drawn
    // Types with an appearance group other than NONE are all Unconsumable; those with NONE can
    // have any of the three values.
    ConsumeType consumeType;
    // A new type needs a value in ItemBaseType and a line in the list; the .cpp builds its row
    // from the same list.
    ENUM_ROWS(ItemType, ITEM_TYPES)

    static const ItemType* GetByKey(ItemBaseType key) { return GetBaseByKey(key); }
    // The cast checks nothing, so a number without a row, such as that of COSTUME_RING, reaches
    // the lookup as it is.
    static const ItemType* GetByKey(int key) { return GetBaseByKey(static_cast<ItemBaseType>(key)); }
    // Keeps the number and changes only the enum. Renumbering a weapon in one enum alone would
    // make this find a different item type or none.
    static const ItemType* GetByKey(WeaponType weapon) { return GetBaseByKey(static_cast<ItemBaseType>(weapon)); }
    // Implicit, so a row can be passed wherever a WeaponType is expected. It doesn't look at the
    // group: for HELMET it yields the helmet's number as a WeaponType, so test for a weapon first.
    operator WeaponType() const { return static_cast<WeaponType>(Key); }

    // Goes by the group and not by the key, so it is also true for COSTUME_WEAPON and
    // PET_EQUIP_ITEM, not just for the weapons a character fights with.
    bool IsWeapon() const { return appearanceGroup == AppearanceGroup::WEAPON; }
    // True for the shield, ASSIST_EQUIP, helmet, armor, gloves and shoes. Costumes give false,
    // because their groups are body parts or WEAPON.
    bool IsDefence() const { return appearanceGroup == AppearanceGroup::DEFENCE; }
    // True for NECKLACE, RING and EARRING, but not for MARRY_RING, whose group is NONE.
    bool IsAccessory() const { return appearanceGroup == AppearanceGroup::ACCESSORY; }
};
