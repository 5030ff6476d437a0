#pragma once
#include "ground/data/db/Record.h"

/// The improvements of a job's basic attack from a certain amount of job experience on, for each of the four steps of
/// its combo.
struct AttackEnchant {
    int job, job_level, job_exp;
    int dmg1, dmg2, dmg3, dmg4;                 // in thousandths
    int area1, area2, area3, area4;             // additional width, in hundredths of a world unit
    int atk_cnt1, atk_cnt2, atk_cnt3, atk_cnt4; // how many more monsters one hit can reach
    int fury1, fury2, fury3, fury4;
    int fever1, fever2, fever3, fever4;
    int buff_id1, buff_id2; // for the third and the fourth step
    int buff1_cool, buff2_cool;
    int buff1_pro, buff2_pro; // in thousandths
    int buff1_target, buff2_target;
    ALL_COLUMNS(job, job_level, job_exp, dmg1, dmg2, dmg3, dmg4, area1, area2, area3, area4, atk_cnt1, atk_cnt2,
                atk_cnt3, atk_cnt4, fury1, fury2, fury3, fury4, fever1, fever2, fever3, fever4, buff_id1, buff_id2,
                buff1_cool, buff2_cool, buff1_pro, buff2_pro, buff1_target, buff2_target)
};
