#pragma once
#include "ground/data/db/Record.h"

enum class DungeonTimeType : uint8_t { Always = 0, DateLimit = 1, TimeLimit = 2, IgnoreDungeonTicket = 3 };

/// One stage of a party dungeon at one difficulty.
struct DungeonData {
    enum class Type : uint8_t { None = 0, MultiDungeon = 1, EventMultiDungeon = 2, CropDungeon = 3, WeddingHall = 4 };
    enum class Grade : uint8_t { Easy = 0, Normal = 1, Hard = 2, Event = 3 };

    int dungeon_id, map_index;
    uint8_t dungeon_grade, dungeon_type;
    int stage_count; // this stage's number, from 1
    int level_limit;
    int name_id, desc_id; // all stages and difficulties of a dungeon share the desc_id
    uint8_t time_type;
    std::string start_time, end_time;
    int next_dungeon_id; // 0 on the last stage
    int drop_list_id, event_drop_item_id, event_drop_item_count, get_exp, get_gold;
    int suggest_atk, suggest_def;
    int deleted;
    uint8_t limit_potion, max_user_count;
    int primary_reward_list; // make_id of the row in MakeData that lists the main rewards
    int recomm_hp, recomm_atk, recomm_acc, recomm_def, recomm_skill_def, recomm_boss_type;
    COLUMNS(dungeon_id, map_index, dungeon_grade, dungeon_type, stage_count, level_limit, name_id, desc_id, time_type,
            start_time, end_time, next_dungeon_id, drop_list_id, event_drop_item_id, event_drop_item_count, get_exp,
            get_gold, suggest_atk, suggest_def, deleted, limit_potion, max_user_count, primary_reward_list, recomm_hp,
            recomm_atk, recomm_acc, recomm_def, recomm_skill_def, recomm_boss_type)

    Type DungeonType() const { return Type{dungeon_type}; }
    Grade DungeonGrade() const { return Grade{dungeon_grade}; }
    DungeonTimeType TimeType() const { return DungeonTimeType{time_type}; }
    bool isStartStageData() const { return stage_count == 1; }
    bool isUsableData() const { return deleted != 1; }

    std::string GetDungeonName() const;
    std::string GetDungeonGradeText() const; // empty for an unknown grade
    std::string ToString() const;
};
