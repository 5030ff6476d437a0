#pragma once
#include "ground/data/db/Record.h"

/// A row of the table "ItemData". The game uses ItemGameData, which also explains the columns.
struct ItemData_DB {
    int item_id, group_id;
    std::string icon;
    int16_t item_appear;
    uint8_t item_type, item_job, item_grade, item_gender;
    int16_t level;
    int name_id, description_id;
    int16_t max_count;
    int item_value_min, item_value_max, puzzle_group_id, puzzle_prob_id1, puzzle_prob_id2, puzzle_prob_id3,
        item_rand_option_id;
    uint8_t item_rand_option_count;
    int sell_gold, upgrade_exp, upgrade_stuff_exp, item_upgrade_id, item_upgrade_consume_id, set_table_id,
        grinding_durability, grinding_max_count, grinding_add;
    bool belong_item, enable_dismantle;
    int add_power;
    uint8_t visable_flag;
    int drop_map_index1, drop_map_index2, drop_map_index3, drop_map_index4, drop_map_index5;
    uint8_t enable_trade, is_soul;
    int item_group_id, min_pay, max_pay, book_category, book_set_id, book_score_min, book_score_max;
    uint8_t item_tier;
    int item_level, book_reg_max;
    uint8_t disable_enchant, enable_storage, enable_costum_dye, enable_costum_combine;
    int time_option_id;
    uint8_t cweapon_item_type, is_alram_dungeon;
    static constexpr const char* TableName = "ItemData";
    NAMED_COLUMNS(
        "item_id, group_id, icon, item_appear, item_type, item_job, item_grade, item_gender, level, "
        "name_id, description_id, max_count, item_value_min, item_value_max, puzzle_group_id, "
        "puzzle_prob_id1, puzzle_prob_id2, puzzle_prob_id3, item_rand_option_id, item_rand_option_count, "
        "sell_gold, upgrade_exp, upgrade_stuff_exp, item_upgrade_id, item_upgrade_consume_id, set_table_id, "
        "grinding_durability, grinding_max_count, grinding_add, belong_item, enable_dismantle, add_power, "
        "visable_flag, drop_map_index1, drop_map_index2, drop_map_index3, drop_map_index4, drop_map_index5, "
        "enable_trade, is_soul, m_group_id, m_min_pay, m_max_pay, book_category, book_set_id, "
        "book_score_min, book_score_max, item_tier, item_level, book_reg_max, disable_enchant, "
        "enable_storage, enable_costum_dye, enable_costum_combine, time_option_id, cweapon_item_type, "
        "is_alram_dungeon",
        item_id, group_id, icon, item_appear, item_type, item_job, item_grade, item_gender, level, name_id,
        description_id, max_count, item_value_min, item_value_max, puzzle_group_id, puzzle_prob_id1, puzzle_prob_id2,
        puzzle_prob_id3, item_rand_option_id, item_rand_option_count, sell_gold, upgrade_exp, upgrade_stuff_exp,
        item_upgrade_id, item_upgrade_consume_id, set_table_id, grinding_durability, grinding_max_count, grinding_add,
        belong_item, enable_dismantle, add_power, visable_flag, drop_map_index1, drop_map_index2, drop_map_index3,
        drop_map_index4, drop_map_index5, enable_trade, is_soul, item_group_id, min_pay, max_pay, book_category,
        book_set_id, book_score_min, book_score_max, item_tier, item_level, book_reg_max, disable_enchant,
        enable_storage, enable_costum_dye, enable_costum_combine, time_option_id, cweapon_item_type, is_alram_dungeon)
};
