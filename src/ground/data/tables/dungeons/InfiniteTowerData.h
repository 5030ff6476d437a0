#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/items/GiftData.h"

#include <vector>

enum class eLocalGameDayType : uint8_t { NONE = 0, SUN = 1, MON = 2, TUE = 3, WED = 4, THU = 5, FRI = 6, SAT = 7 };
enum class eLocalGameDiffType : uint8_t { EASY = 0, NORMAL = 1, HARD = 2, EXTREME = 3 };
enum class eLocalGameFloorType : uint8_t { NONE = 0, TIME_HOLD = 1, TIME_ATTACK = 2 };
enum class eLocalGameDataSortType : int { NONE = 0, DAY_DUNGEON_DIFF = 1, ED_LEVEL = 2 };

/// A stage of a solo dungeon, which runs on the client.
struct InfiniteTowerData {
    int16_t floor_seq; // its range identifies the dungeon; in the tower it is season * 1000 + floor
    int inifinity_name_id;
    uint8_t day_of_week;      // an eLocalGameDayType
    uint8_t day_dungeon_diff; // an eLocalGameDiffType
    uint8_t floor_type;       // an eLocalGameFloorType
    int floor_settime;        // in seconds; below 1: no time limit
    int16_t map_index;
    int boss_index, suggest_atk, suggest_def, hack_dis_time, hack_save_time;
    uint8_t gift_type;
    int gift, gift_option, item_count;
    uint8_t gift_type_2;
    int gift_2, gift_option_2, item_count_2;
    uint8_t limit_potion;
    int ed_level, ed_weight; // lowest character level; reward in experience
    int clear_point_add, clear_time_rate;
    int recomm_hp, recomm_atk, recomm_acc, recomm_def, recomm_skill_def, recomm_boss_type;
    COLUMNS(floor_seq, inifinity_name_id, day_of_week, day_dungeon_diff, floor_type, floor_settime, map_index,
            boss_index, suggest_atk, suggest_def, hack_dis_time, hack_save_time, gift_type, gift, gift_option,
            item_count, gift_type_2, gift_2, gift_option_2, item_count_2, limit_potion, ed_level, ed_weight,
            clear_point_add, clear_time_rate, recomm_hp, recomm_atk, recomm_acc, recomm_def, recomm_skill_def,
            recomm_boss_type)

    int GetMonsterTowerFloor() const { return floor_seq % 1000; }

    /// The two rewards, followed by experience unless the first reward is gold.
    std::vector<GiftData> GetGifts() const {
        std::vector<GiftData> gifts;
        if (gift_type != 0) gifts.emplace_back(gift_type, gift, item_count);
        if (gift_type_2 != 0) gifts.emplace_back(gift_type_2, gift_2, item_count_2);
        if (E_GIFT_TYPE{gift_type} != E_GIFT_TYPE::GOLD && ed_weight != 0)
            gifts.emplace_back(E_GIFT_TYPE::EXP, 0, ed_weight);
        return gifts;
    }
};
