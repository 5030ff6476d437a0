#pragma once
#include "ground/data/tables/constants/Limits.h"
#include "ground/data/tables/skills/SkillTypes.h"

#include <array>

struct DBSkillExtraData;

/// One stage of a skill that strikes in stages.
struct AdditionalArrayData {
    AdditionalArrayData() = default;
    /// `cumulated_attack_count` counts the earlier stages' attacks; `skill_extra_type` is the table's packed area type.
    AdditionalArrayData(int index, int attack_count, int attack_hit_rate, int area_top, int area_bottom, int area_left,
                        int area_right, int hit_count, int cumulated_attack_count, int hit_tick, int effect_group_id,
                        int skill_extra_type);

    int index = 0;
    int attack_count = 0, attack_hit_rate = 0;
    int area_top = 0, area_bottom = 0, area_left = 0, area_right = 0; // hundredths of a world unit
    int accrued_attack_count = 0;                                     // the attack with which the stage ends
    int hit_count = 0, hit_tick = 0; // ticks of one hit, and the milliseconds between them
    int effect_group_id = 0;
    int area_type = 0;
    bool forcedHit = false; // every hit lands, however often the victim has been hit

    eMonsterAttackType areaType() const { return eMonsterAttackType{area_type}; }
};

/// The stages of a skill, each with its own hit area.
struct SkillExtraData {
    SkillExtraData() = default;
    SkillExtraData(const DBSkillExtraData& origin);

    int skill_extra_id = -1;
    std::array<AdditionalArrayData, Constants::SkillExtraDataLimit> data_array;

    /// The stage that an attack, counted from 1, belongs to; beyond the last stage the first.
    int GetRectIndex(int attackCount) const;
};
