#pragma once
#include "ground/data/db/Record.h"

/// The total experience that a pet needs for a level.
struct PetExpData {
    int id;
    uint8_t pet_group_id; // the level curve: a pet's m_nExpTableId
    int pet_level;
    int16_t exppoint;
    ALL_COLUMNS(id, pet_group_id, pet_level, exppoint)
};
