#pragma once
#include "ground/data/tables/constants/Limits.h"
#include "ground/data/tables/skills/SkillTypes.h"

#include <array>

struct DBSkillExtraData;

/// One stage of a skill that attacks in several stages.
struct AdditionalArrayData {
    AdditionalArrayData() = default;
    /// `cumulated_attack_count` is the number of attacks in earlier stages; `skill_extra_type` is the area type as in
    /// the table.
    AdditionalArrayData(int index, int attack_count, int attack_hit_rate, int area_top, int area_bottom, int area_left,
                        int area_right, int hit_count, int cumulated_attack_count, int hit_tick, int effect_group_id,
                        int skill_extra_type);

    int index = 0;
    int attack_count = 0, attack_hit_rate = 0;
    int area_top = 0, area_bottom = 0, area_left = 0, area_right = 0; // in hundredths of a world unit
    int accrued_attack_count = 0;                                     // number of the stage's last attack
    int hit_count = 0, hit_tick = 0; // ticks per hit, and the milliseconds between them
    int effect_group_id = 0;
    int area_type = 0;
    bool forcedHit = false; // always hits, however often the target was hit before

    eMonsterAttackType areaType() const { return eMonsterAttackType{area_type}; }
};

/// The stages of a skill, each with its own area.
struct SkillExtraData {
    SkillExtraData() = default;
    SkillExtraData(const DBSkillExtraData& origin);

    int skill_extra_id = -1;
    std::array<AdditionalArrayData, Constants::SkillExtraDataLimit> data_array;

    /// The stage that an attack (counted from 1) belongs to. For attacks after the last stage, returns the first stage.
    int GetRectIndex(int attackCount) const;
};
