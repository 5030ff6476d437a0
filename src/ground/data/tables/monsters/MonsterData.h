#pragma once
#include "ground/data/db/Record.h"

enum class MonsterTargetType : int { NonAggressive = 0, Aggressive = 1 };
enum class MonsterMoveType : int { STAND = 0, GROUND = 1, FLY = 2, HIDDEN = 3 };

/// A kind of monster as stored in the table; the game uses MonsterGameData.
struct MonsterData {
    int monster_id, global_mob_id, name_id;
    int ai_id, boss_ai_id;
    int monster_size; // 1000 is the normal size
    uint8_t target_type, move_type, monster_type;
    int field_ai_mode; // 1: on field maps, the server controls the monster's fights, and the clients its patrols
    int16_t level;
    uint8_t monster_grade; // 5: boss
    int base_attr;
    int base_hp, base_attack, base_defen, base_mdefen;
    int base_critical_rate, base_critical_dmg, base_accuracy_rate, base_dodge_rate;
    int passive_option_id1, passive_option_id2; // ids of buffs
    int sound_group_id;                         // id of a sound condition
    COLUMNS(monster_id, global_mob_id, name_id, ai_id, boss_ai_id, monster_size, target_type, move_type, monster_type,
            field_ai_mode, level, monster_grade, base_attr, base_hp, base_attack, base_defen, base_mdefen,
            base_critical_rate, base_critical_dmg, base_accuracy_rate, base_dodge_rate, passive_option_id1,
            passive_option_id2, sound_group_id)
};
