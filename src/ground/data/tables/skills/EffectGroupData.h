#pragma once
#include "engine/Vector.h"
#include "ground/data/db/Record.h"
#include "ground/data/tables/sets/EffectGroupPositionType.h"

enum class eEffectGroupCreateType : int { WORLD = 0, BIND_TO_CHAR = 1 };
/// Whether the effect turns with the character.
enum class eEffectGroupRotateType : int { Unchangeable = 0, Changeable = 1 };
enum class eStartType : int { OnCasting = 0, OnAttack = 1 };

/// One visual effect in the effect group of a skill, motion or pet.
struct EffectGroupData {
    int group_id, create_type, position_type, rotate_type, start_type;
    std::string resource_name;
    float posx, posy, posz;
    int scale; // in percent
    COLUMNS(group_id, create_type, position_type, rotate_type, start_type, resource_name, posx, posy, posz, scale)

    eEffectGroupCreateType eCreate_type() const { return eEffectGroupCreateType{create_type}; }
    eEffectGroupPositionType ePosition_type() const { return eEffectGroupPositionType{position_type}; }
    eEffectGroupRotateType eRotate_type() const { return eEffectGroupRotateType{rotate_type}; }
    eStartType eStart_type() const { return eStartType{start_type}; }
    Vector3 offset() const { return {posx, posy, posz}; } // from the point where the effect is attached
};
