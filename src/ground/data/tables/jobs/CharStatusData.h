#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/db/Record.h"

/// The stats of a character with a certain job and level.
struct CharStatusData {
    uint8_t job;
    int16_t level;
    int hp, energy, str, inte, dex, luck, accuracy, dodge, cri_per, cri_damage_per;
    int skill_point, skill_up_point; // points that the character gets at this level
    int exppoint;                    // total experience needed for this level
    int rest_max_exp, rest_max_elly, total_power;
    ALL_COLUMNS(job, level, hp, energy, str, inte, dex, luck, accuracy, dodge, cri_per, cri_damage_per, skill_point,
                skill_up_point, exppoint, rest_max_exp, rest_max_elly, total_power)

    JobBaseType eJobType() const { return JobBaseType{job}; }
    int m_nBattlePower() const { return total_power; }

    static int64_t KeyOf(JobBaseType job, int level) { return (static_cast<int64_t>(job) << 32) + level; }
    int64_t Key() const { return KeyOf(eJobType(), level); }

    /// Adds the stats. The job stays the same; the level and the values that belong to it are 0.
    CharStatusData operator+(const CharStatusData& other) const {
        using S = CharStatusData;
        S sum{};
        sum.job = job;
        for (int S::*stat : {&S::hp, &S::energy, &S::str, &S::inte, &S::dex, &S::luck, &S::accuracy, &S::dodge,
                             &S::cri_per, &S::cri_damage_per})
            sum.*stat = this->*stat + other.*stat;
        return sum;
    }
};
