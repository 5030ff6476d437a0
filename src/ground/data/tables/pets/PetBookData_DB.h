/*
 * Mirrors one row of the pet table with the column types used for reading it.
 * PetDataManager::ReadData reads these rows and passes each to the constructor of PetGameData,
 * which renames, converts and resolves the values. To reach the game, a new column needs a field,
 * an entry in COLUMNS and a line in that constructor.
 */
#pragma once
#include "ground/data/db/Record.h"

/// A row of "PetBookData": one kind of pet. The game uses PetGameData.
struct PetBookData_DB {
    int pet_id, pet_name_id, pet_group_id;
    int16_t pet_job, pet_grade, bundle_group_id;
    int monster_id, pet_size;
    int16_t max_lv, skill_id;
    uint8_t default_attr;
    int default_attack, default_attack_max, default_defen, default_defen_max;
    uint8_t weapon_type, weapon_type_add_type;
    int weapon_type_add_dmg, weapon_type_add_dmg_power;
    uint8_t weapon_type_1;
    int weapon_type_add_dmg_1, weapon_type_add_dmg_power_1, weapon_custom;
    uint8_t monster_type, monster_type_add_type;
    int monster_type_add_dmg;
    // Ids of options; 0 means that the slot has no option.
    int16_t option_index1, option_index2;
    int next_combo_pet_id, next_combo_damage;
    int16_t next_combo_option;
    // The similar names differ in use: upgrade_exp and pet_exp are what the pet gives as a
    // material, for skill and level, while pet_exp_id selects its own level curve.
    int upgrade_pet_id, evolve_pet_id1, evolve_pet_id2, evolve_pet_id3, evolve_pet_id4, evolve_pet_id5, drop_id,
        sell_gold, upgrade_exp, pet_exp, pet_exp_id;
    uint8_t not_consumer;
    int set_table_id;
    uint8_t visable_flag, rune_default_count, rune_rand_count, rune_unlock_count, rune_prob1, rune_prob2_over;
    // A drop_map_index of 0 is an empty slot. m_group_id is the market group and is independent of
    // pet_group_id, which joins the grades of a pet.
    int effect_group_id, drop_map_index1, drop_map_index2, drop_map_index3, drop_map_index4, drop_map_index5,
        sound_group_id, add_power, m_group_id, m_min_pay, m_max_pay;
    uint8_t pet_tier;
    // Bits of ContentLockFlag; a set bit forbids that use, so 0 allows everything.
    int content_type;
    static constexpr const char* TableName = "PetBookData";
    COLUMNS(pet_id, pet_name_id, pet_group_id, pet_job, pet_grade, bundle_group_id, monster_id, pet_size, max_lv,
            skill_id, default_attr, default_attack, default_attack_max, default_defen, default_defen_max, weapon_type,
            weapon_type_add_type, weapon_type_add_dmg, weapon_type_add_dmg_power, weapon_type_1, weapon_type_add_dmg_1,
            weapon_type_add_dmg_power_1, weapon_custom, monster_type, monster_type_add_type, monster_type_add_dmg,
            option_index1, option_index2, next_combo_pet_id, next_combo_damage, next_combo_option, upgrade_pet_id,
            evolve_pet_id1, evolve_pet_id2, evolve_pet_id3, evolve_pet_id4, evolve_pet_id5, drop_id, sell_gold,
            upgrade_exp, pet_exp, pet_exp_id, not_consumer, set_table_id, visable_flag, rune_default_count,
            rune_rand_count, rune_unlock_count, rune_prob1, rune_prob2_over, effect_group_id, drop_map_index1,
            drop_map_index2, drop_map_index3, drop_map_index4, drop_map_index5, sound_group_id, add_power, m_group_id,
            m_min_pay, m_max_pay, pet_tier, content_type)
};
