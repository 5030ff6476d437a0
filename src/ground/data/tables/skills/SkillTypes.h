#pragma once

// The enums of the skill table.

enum class SkillType : int {
    ACTIVE = 0, PASSIVE = 1, HEAL = 2, BUFF = 3, PARTYHEAL = 4, PARTYBUFF = 5, CHARGESKILL = 6, AREAHEAL = 7,
    AREABUFF = 8, AURA_SKILL = 9, ELLY_SKILL = 10,
};
enum class SkillSubType : int { NORMAL = 0, CHANNELING = 1, TRAP = 2 };
enum class SkillTargetType : int {
    MINE = 0, TARGET_MONSTER = 1, MINE_TARGET_COMBINED = 2, PARTY = 3, TARGET_PLAYER = 4,
};
enum class SkillDamageType : int { PHYSICS = 0, MAGIC = 1 };
enum class SkillUsageType : int { GROUND = 0, SKY = 1 };                  // SKY: also while jumping
enum class SkillControlType : int { NONE = 0, HORIZONTAL = 1, JUMP = 2 }; // bits: what the caster can do meanwhile

/// The shape of an attack by a monster or a skill. DUAL_SIDE_ATTACK also covers the mirrored area behind the caster.
enum class eMonsterAttackType : int {
    NONE = 0, ONE_SIDE_ATTACK = 1, DUAL_SIDE_ATTACK = 2, TARGET_RANGE_ATTACK = 3, ALL_TARGET_RANGE_ATTACK = 4, BUFF = 5,
    DASH_ATTACK = 6,
};
