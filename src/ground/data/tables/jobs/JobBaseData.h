/*
 * Holds one table row of a new character's defaults and picks the costume or hair number for a
 * part of the body.
 */
#pragma once
#include "ground/data/db/Record.h"

/// The look and equipment of a new character with this job and gender, and the job's fever mode.
struct JobBaseData {
    enum class BodyPartType : int { UpperBody = 0, LowerBody = 1, Helmet = 2, Hair = 3, Cape = 4 };

    // These two together identify a row: JobBaseDataManager searches by job and then compares the
    // sex.
    uint8_t job, sex;
    int base_weapon, base_armor, base_item_1, base_item_2, base_item_3; // item ids
    int base_face, base_hair;                                           // model numbers are 600 + face and 300 + hair
    uint8_t base_hair_color;
    int base_costume_top, base_costume_bottoms, base_costume_hat;
    int fever_add_attack, fever_add_beattack, fever_add_cri, fever_add_skill;
    int fever_buff1, fever_buff2, fever_time_mili;
    int base_atk_speed, fever_atk_speed;
    // The order must match the table's columns. Each SkippedColumn keeps the place of a column
    // that has no member here; without the first, the fever values would be read from the wrong
    // columns.
    ALL_COLUMNS(job, sex, base_weapon, base_armor, base_item_1, base_item_2, base_item_3, base_face, base_hair,
                base_hair_color, base_costume_top, base_costume_bottoms, base_costume_hat, SkippedColumn(),
                fever_add_attack, fever_add_beattack, fever_add_cri, fever_add_skill, fever_buff1, fever_buff2,
                fever_time_mili, base_atk_speed, fever_atk_speed, SkippedColumn())

    int GetGlobalMobIDOfBodyPart(BodyPartType type) const {
        switch (type) {
        case BodyPartType::UpperBody: return base_costume_top;
        case BodyPartType::LowerBody: return base_costume_bottoms;
        case BodyPartType::Helmet: return base_costume_hat;
        // This is the number as stored, without the 300 that makes it a model number.
        case BodyPartType::Hair: return base_hair;
        // A cape has no column, so it ends here too.
        default: return 0;
        }
    }
};
