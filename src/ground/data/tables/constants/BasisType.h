#pragma once
#include "ground/data/db/DataUnit.h"

/// The game's constants, with a description if the name doesn't explain them. Their values are in the basis table.
#define BASIS_TYPES(ROW)                                                                             \
    ROW(POTION_COOL_TIME, 0, "potion cool-down, milliseconds")                                       \
    ROW(BASIS_ITEM_ID, 1, "item code")                                                               \
    ROW(JOB_DEF_WEAPON, 2, "default weapon per job")                                                 \
    ROW(JOBGROUP_DEF_ARMOR, 3, "default armour per job group")                                       \
    ROW(KNIGHT_DEF_SHIELD, 4, "")                                                                    \
    ROW(CHAR_SLOT_BUY_DIA, 5, "")                                                                    \
    ROW(STORAGE_DEFAULT_SLOT, 6, "storage slots at start and per expansion")                         \
    ROW(STORAGE_MAX_SLOT, 7, "")                                                                     \
    ROW(STORAGE_EXPAND_DIA, 8, "")                                                                   \
    ROW(INVEN_DEFAULT_SLOT, 9, "")                                                                   \
    ROW(INVEN_MAX_SLOT, 10, "")                                                                      \
    ROW(INVEN_EXPAND_DIA, 11, "inventory expansion price in diamonds per 10 minutes")                \
    ROW(INVEN_EXPAND_MILLISEC, 12, "inventory expansion time unit, milliseconds")                    \
    ROW(PET_INVEN_DEFAULT_SLOT, 13, "")                                                              \
    ROW(PET_INVEN_MAX_SLOT, 14, "")                                                                  \
    ROW(PET_INVEN_EXPAND_DIA, 15, "pet inventory expansion price in diamonds per 15 minutes")        \
    ROW(PET_INVEN_EXPAND_MILLISEC, 16, "pet inventory expansion time unit, milliseconds")            \
    ROW(NEW_USER_PROTECT_LEVEL, 17, "")                                                              \
    ROW(DEFINE_RETURN_TIME, 18, "wait time of the return to town")                                   \
    ROW(DEFINE_RETURN_PRICE, 19, "")                                                                 \
    ROW(DEFINE_REBIRTH_PRICE, 20, "")                                                                \
    ROW(QUEST_START_ID, 21, "")                                                                      \
    ROW(DEFINE_DUNGEON_REBIRTH_PRICE, 22, "")                                                        \
    ROW(DEFINE_DUNGEON_REBIRTH_ALL_PRICE, 23, "")                                                    \
    ROW(GUILD_CREATE_GOLD, 24, "")                                                                   \
    ROW(GUILD_REQUEST_LIMIT, 25, "")                                                                 \
    ROW(GUILD_MEMBER_LIMIT, 26, "")                                                                  \
    ROW(GUILD_PART_MASTER_LIMIT, 27, "")                                                             \
    ROW(GUILD_CHANGE_EMBLEM_DIA, 28, "")                                                             \
    ROW(GUILD_MASTER_NOCONNECTION_DAYS, 29, "")                                                      \
    ROW(GUILD_SKILL_INIT_DIA, 30, "")                                                                \
    ROW(HOUSE_BUY_LEVEL_LIMIT, 31, "")                                                               \
    ROW(HOUSE_FIRST_MAP_INDEX, 32, "")                                                               \
    ROW(HOUSE_BUY_GOLD, 33, "")                                                                      \
    ROW(HOUSE_TOTAL_FURNI_COUNT, 34, "")                                                             \
    ROW(FURNI_INVEN_DEFAULT_SLOT, 35, "")                                                            \
    ROW(FURNI_INVEN_MAX_SLOT, 36, "")                                                                \
    ROW(FURNI_INVEN_EXPAND_DIA, 37, "furniture inventory expansion price per slot")                  \
    ROW(DAY_DUNGEON_MAX_TICKET, 38, "")                                                              \
    ROW(FURNI_UPGRADE_USE_DIA, 39, "seconds of furniture upgrade time taken off per diamond")        \
    ROW(INFINITE_TOWER_MAX_TICKET, 40, "")                                                           \
    ROW(EVENT_DUNGEON_COOLTIME, 41, "event dungeon creation cool-down, milliseconds")                \
    ROW(HOUSE_PET_GET_EXP_PER_MIN, 42, "interval of experience for pets in the house, seconds")      \
    ROW(HOUSE_LIKE_COUNT_LIMIT, 43, "")                                                              \
    ROW(GUILD_POINT_SHOP_BUY_COUNT, 44, "guild point shop purchase limit (normally 3)")              \
    ROW(PVP_TAG_RANK_NEED_PLAY_COUNT, 45, "")                                                        \
    ROW(REVIVAL_BUFF_ID, 46, "")                                                                     \
    ROW(REVIVAL_BUFF_TIME, 47, "revival buff duration, milliseconds")                                \
    ROW(PET_TUTORIAL_DEFAULT_DROPID, 48, "")                                                         \
    ROW(DEFINE_PVP_REVIVAL_DIA, 49, "")                                                              \
    ROW(CHARACTERISTIC_INIT_DIA, 50, "")                                                             \
    ROW(CHARACTERISTIC_GET_LEVEL, 51, "")                                                            \
    ROW(MANA_REGENERATE_TIME, 52, "mana regeneration interval, milliseconds")                        \
    ROW(T_QUEST_START_ID, 53, "")                                                                    \
    ROW(EVENT_DUNGEON_RATE, 54, "event dungeon creation chance, per mille")                          \
    ROW(EVENT_DUNGEON_TIER_LEVEL, 55, "")                                                            \
    ROW(EVENT_DUNGEON_LIVE_TIME, 56, "")                                                             \
    ROW(HOUSE_EXTEND_DEFAULT_VALUE, 57, "")                                                          \
    ROW(HOUSE_EXTEND_STEP_VALUE, 58, "")                                                             \
    ROW(TUTORIAL_WEAPON_INCHANT_ID, 59, "")                                                          \
    ROW(TUTORIAL_PET_INCHANT_ID, 60, "")                                                             \
    ROW(TUTORIAL_PETBOOK_ID, 61, "")                                                                 \
    ROW(TUTORIAL_PETBOOK_COUNT, 62, "")                                                              \
    ROW(TUTORIAL_PET_DIA, 63, "")                                                                    \
    ROW(HOUSE_LIKE_FARM_BUDDY_POINT, 64, "")                                                         \
    ROW(STORAGE_EXPAND_INCREAD_SLOT, 65, "")                                                         \
    ROW(STORAGE_EXPAND_INCREAD_DIA_1, 66, "expansions after which the storage price rises")          \
    ROW(STORAGE_EXPAND_INCREAD_DIA_2, 67, "diamonds by which the storage price rises")               \
    ROW(DEFAULT_START_JOB_QUEST, 68, "")                                                             \
    ROW(DAILY_QUEST_MAX_GET_COUNT, 69, "")                                                           \
    ROW(PARTY_PLAYER_NUM_PER_EXP_RATE, 70, "")                                                       \
    ROW(PARTY_PLAYER_NUM_PER_GOLD_RATE, 71, "")                                                      \
    ROW(PARTY_LOW_LEVEL_MONSTER_PER_RATE, 72, "")                                                    \
    ROW(PARTY_HIGH_LEVEL_MONSTER_PER_RATE, 73, "")                                                   \
    ROW(FURNI_EXPAND_INCREAD_SLOT, 74, "")                                                           \
    ROW(EG_DUNGEON_PAY, 75, "paid use price of the experience and gold dungeons, multiplied by the count") \
    ROW(REST_REWARD_POINT_MAX, 76, "")                                                               \
    ROW(REST_REWARD_POINT_MIN, 77, "")                                                               \
    ROW(REST_REWARD_DAY_POINT_MAX, 78, "")                                                           \
    ROW(CONNECT_REWARD_GET_MIN, 79, "connect reward: seconds per earned dice roll")                  \
    ROW(CONNECT_REWARD_FREE_DICE_MAX_COUNT, 80, "")                                                  \
    ROW(CONNECT_REWARD_DICE_MAX, 81, "")                                                             \
    ROW(CONNECT_REWARD_DICE_MIN, 82, "")                                                             \
    ROW(CONNECT_REWARD_DIA_DICE_MAX_COUNT, 83, "")                                                   \
    ROW(REWARD_DICE_DEFAULT_PRICE, 84, "")                                                           \
    ROW(CONNECT_REWARD_DICE_RATE_PRICE, 85, "")                                                      \
    ROW(EG_DUNGEON_TICKET_COUNT, 86, "")                                                             \
    ROW(HOTTIME_FREE_CHARGE_MILESEC, 87, "hot time of a free charge, milliseconds")                  \
    ROW(HOTTIME_DIA_CHARGE_MILESEC, 88, "hot time of a paid charge, milliseconds")                   \
    ROW(HOTTIME_DIA_MAX_COUNT, 89, "")                                                               \
    ROW(HOTTIME_DIA_DEFAULT_PRICE, 90, "")                                                           \
    ROW(HOTTIME_DIA_RATE_PRICE, 91, "")                                                              \
    ROW(MULTI_DUNGEON_BONUS_CNT, 92, "")                                                             \
    ROW(MULTI_DUNGEON_BONUS_PER, 93, "party dungeon bonus, percent of gold and experience")          \
    ROW(E_DUNGEON_BUY_TICKET, 94, "")                                                                \
    ROW(TUTORIAL_FINISH_PET_TICKET, 95, "")                                                          \
    ROW(BLUETOOTH_DIA_MAX_COUONT, 96, "")                                                            \
    ROW(BLUETOOTH_GET_DIA, 97, "")                                                                   \
    ROW(DEFINE_HOTTIME_GET_EXP_RATE, 98, "hot time bonus to experience, per mille")                  \
    ROW(DEFINE_HOTTIME_GET_ELLY_RATE, 99, "hot time bonus to elly, per mille")                       \
    ROW(DEFINE_HOTTIME_GET_DROP_PET_RATE, 100, "hot time bonus to pet drops, per mille")             \
    ROW(DEFINE_HOTTIME_GET_DROP_ITME_RATE, 101, "hot time bonus to item drops, per mille")           \
    ROW(FREE_PRIMIUM_PET_COOLTIME, 102, "free gacha cool-down, milliseconds")                        \
    ROW(FREE_PRIMIUM_ITEM_COOLTIME, 103, "free gacha cool-down, milliseconds")                       \
    ROW(FREE_NORMAL_PET_COUNT, 104, "")                                                              \
    ROW(FREE_NORMAL_PET_COOLTIME, 105, "free gacha cool-down, milliseconds")                         \
    ROW(FREE_NORMAL_ITEM_COUNT, 106, "")                                                             \
    ROW(FREE_NORMAL_ITEM_COOLTIME, 107, "free gacha cool-down, milliseconds")                        \
    ROW(POWER_RANK_LIMIT_POION, 108, "")                                                             \
    ROW(BUY_HOUSE_GIFT_1, 109, "")                                                                   \
    ROW(BUY_HOUSE_GIFT_2, 110, "")                                                                   \
    ROW(BUY_HOUSE_GIFT_3, 111, "")                                                                   \
    ROW(MULTI_DUNGEON_TICKET, 112, "")                                                               \
    ROW(MULTI_DUNGEON_TICKET_DIA, 113, "")                                                           \
    ROW(MONSTER_BOOK_VERSION, 114, "")                                                               \
    ROW(TOWN_SELL_PRICE, 115, "selling price to town shops, per mille")                              \
    ROW(CASH_MAINQUEST_COUNT, 116, "")                                                               \
    ROW(CHAR_MAX_LEVEL, 117, "")                                                                     \
    ROW(MARKET_ELLY_FEES, 118, "market registration fee, fixed, in elly")                            \
    ROW(MARKET_CAL_FEES, 119, "market settlement fee, percent, in blue diamonds")                    \
    ROW(MARKET_LIVE_TIME, 120, "")                                                                   \
    ROW(LINE_FRIEND_CODE_LEVEL_LIMIT, 121, "")                                                       \
    ROW(MARKET_LEVEL_LIMIT, 122, "")                                                                 \
    ROW(PET_EQUIPMENT_LEVEL_LIMIT, 123, "")                                                          \
    ROW(FOOD_ITEM_COOL_TIME, 124, "")                                                                \
    ROW(POTION_USE_TYPE, 125, "")                                                                    \
    ROW(POTION_ADD_VALUE, 126, "")                                                                   \
    ROW(LOCAL_PRICE_CURRENCY_CODE, 127, "currency code of the local price column")                   \
    ROW(CROP_UI_ENABLE, 128, "switch of the crop window")                                            \
    ROW(CHARGE_SKILL_ACTIVE_FLAG, 129, "switch of the charge skills")                                \
    ROW(PVP_LOCK, 130, "switch of the PVP button")                                                   \
    ROW(CHANGE_JOB_GIFT_TYPE, 131, "")                                                               \
    ROW(CHANGE_JOB_ITEM_ID, 132, "")                                                                 \
    ROW(MARRY_LEVEL_LIMIT, 133, "")                                                                  \
    ROW(MARRY_BOUQUET_REWARD, 134, "")                                                               \
    ROW(MARKET_BUY_LIMIT, 135, "")                                                                   \
    ROW(MARRY_RING_EXP_GRADE_WEIGHT, 136, "")                                                        \
    ROW(FREE_BLUE_DIA_ITEM_COOL_TIME, 137, "")                                                       \
    ROW(FREE_BLUE_DIA_PET_COOL_TIME, 138, "")                                                        \
    ROW(GACHA_TRADE_RATE, 139, "chance that a diamond gacha result is tradable, per mille")          \
    ROW(SCENARIO_GUIDE_MAX_TITLE_COUNT, 140, "")                                                     \
    ROW(EVENT_QUEST_MAX_COUNT, 141, "")                                                              \
    ROW(NIGHTMARE_QUEST_ICON_INACTIVE, 142, "")                                                      \
    ROW(CHANGE_NAME_PAY_TYPE, 143, "")                                                               \
    ROW(CHANGE_NAME_PAY, 144, "")                                                                    \
    ROW(CHANGE_NAME_FREE_COUNT, 145, "")                                                             \
    ROW(NIGHTMARE_LEVEL_LIMIT, 146, "")                                                              \
    ROW(RESERVE_TYPE_0, 147, "reserved")                                                             \
    ROW(RESERVE_TYPE_1, 148, "reserved")                                                             \
    ROW(BUY_SET_COSTUME_MIN_VALE, 149, "")                                                           \
    ROW(RAND_MOVE_SERV_COOLTIME, 150, "random server move cool-down, in thousandths")                \
    ROW(G_DUNGEON_BUY_TICKET, 151, "")                                                               \
    ROW(MIN_MEGAPHONE_GLOBAL_COOL, 152, "")                                                          \
    ROW(SUB_QUEST_LIMIT_COUNT, 153, "")                                                              \
    ROW(MARRY_QUEST_LIMIT_COUNT, 154, "")                                                            \
    ROW(DAILY_MARRY_QUEST_MAX_GET_COUNT, 155, "")                                                    \
    ROW(CHANGE_NAME_COOLTIME, 156, "")                                                               \
    ROW(EVENT_MULTI_DUNGEON_TICKET_DIA, 157, "")                                                     \
    ROW(EVENT_MULTI_DUNGEON_TICKET, 158, "")                                                         \
    ROW(MAX_MONSTER_TOWER_POINT_GAP_SEC, 159, "monster tower point regeneration time, seconds")      \
    ROW(MAX_MONSTER_TOWER_POINT, 160, "")                                                            \
    ROW(RESERVE_TYPE_14, 161, "reserved")                                                            \
    ROW(RESERVE_TYPE_15, 162, "reserved")                                                            \
    ROW(RESERVE_TYPE_16, 163, "reserved")                                                            \
    ROW(RESERVE_TYPE_17, 164, "reserved")                                                            \
    ROW(RESERVE_TYPE_18, 165, "reserved")                                                            \
    ROW(RESERVE_TYPE_19, 166, "reserved")                                                            \
    ROW(RESERVE_TYPE_20, 167, "reserved")                                                            \
    ROW(RESERVE_TYPE_21, 168, "reserved")                                                            \
    ROW(RESERVE_TYPE_22, 169, "reserved")                                                            \
    ROW(RESERVE_TYPE_23, 170, "reserved")                                                            \
    ROW(RESERVE_TYPE_24, 171, "reserved")                                                            \
    ROW(RESERVE_TYPE_25, 172, "reserved")                                                            \
    ROW(RESERVE_TYPE_26, 173, "reserved")                                                            \
    ROW(RESERVE_TYPE_27, 174, "reserved")                                                            \
    ROW(RESERVE_TYPE_28, 175, "reserved")                                                            \
    ROW(RESERVE_TYPE_29, 176, "reserved")                                                            \
    ROW(RESERVE_TYPE_30, 177, "reserved")                                                            \
    ROW(RESERVE_TYPE_31, 178, "reserved")                                                            \
    ROW(RESERVE_TYPE_32, 179, "reserved")                                                            \
    ROW(RESERVE_TYPE_33, 180, "reserved")                                                            \
    ROW(RESERVE_TYPE_34, 181, "reserved")                                                            \
    ROW(RESERVE_TYPE_35, 182, "reserved")                                                            \
    ROW(RESERVE_TYPE_36, 183, "reserved")                                                            \
    ROW(RESERVE_TYPE_37, 184, "reserved")                                                            \
    ROW(RESERVE_TYPE_38, 185, "reserved")                                                            \
    ROW(RESERVE_TYPE_39, 186, "reserved")                                                            \
    ROW(RESERVE_TYPE_40, 187, "reserved")                                                            \
    ROW(RESERVE_TYPE_41, 188, "reserved")                                                            \
    ROW(RESERVE_TYPE_42, 189, "reserved")                                                            \
    ROW(RESERVE_TYPE_43, 190, "reserved")                                                            \
    ROW(RESERVE_TYPE_44, 191, "reserved")                                                            \
    ROW(RESERVE_TYPE_45, 192, "reserved")                                                            \
    ROW(RESERVE_TYPE_46, 193, "reserved")                                                            \
    ROW(RESERVE_TYPE_47, 194, "reserved")                                                            \
    ROW(RESERVE_TYPE_48, 195, "reserved")                                                            \
    ROW(RESERVE_TYPE_49, 196, "reserved")                                                            \
    ROW(RESERVE_TYPE_50, 197, "reserved")                                                            \
    ROW(RESERVE_TYPE_51, 198, "reserved")                                                            \
    ROW(RESERVE_TYPE_52, 199, "reserved")                                                            \
    ROW(RESERVE_TYPE_53, 200, "reserved")

/// The first and last kind of item that BASIS_ITEM_ID was meant for.
enum class E_BasisItem : int { SEAL_OFF_SCROLL = 1, TREASURE_BOX = 27 };

/// A constant: `BasisType::CHAR_MAX_LEVEL->GetInt()`.
struct BasisType : EnumBaseTypeDic<BasisType> {
    const DataUnit* Data_Unit = DataUnit::INTEGER;
    ENUM_ROWS(BasisType, BASIS_TYPES)
    static const BasisType* GetByKey(int key) { return GetBaseByKey(key); } // null if there is none
    bool IsInteger() const { return Data_Unit->IsInteger(); }
    /// Whether the constant was meant to have one value per `seq`. The table has only one, so `seq` has no effect.
    bool HasDetail() const { return Key <= JOBGROUP_DEF_ARMOR->Key; }

    // Return 0, false or an empty text if the constant has another unit or isn't in the table.
    int GetInt(int seq = 0) const;
    float GetFloat(int seq = 0) const; // percent and per mille as a fraction
    bool GetBool(int seq = 0) const;
    std::string GetString(int seq = 0) const;
    static int GetItemID(E_BasisItem basisItem) { return BASIS_ITEM_ID->GetInt(static_cast<int>(basisItem)); }
};
