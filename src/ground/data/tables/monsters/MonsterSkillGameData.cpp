/*
 * Builds a usable attack from a skill row and the values that the behaviour adds, turning
 * milliseconds into seconds.
 */
#include "ground/data/tables/monsters/MonsterSkillGameData.h"

// Both times, the casting flag and the effects come from the arguments, not the row, because a
// normal attack has them in MonsterAIData and passes an empty row. A stateTime of 1500 gives an
// attackStateTime of 1.5. Only this constructor sets canUse.
MonsterSkillGameData::MonsterSkillGameData(const MonsterSkillData& row, bool isSkill, int priority, float hpRate,
                                           int stateTime, int coolTime, bool isCastingIgnoreState,
                                           std::vector<const EffectGroupData*> effects)
    : id(row.mskill_id), dmg(row.damage), canUse(true), isSkill(isSkill), attributeType(AttributeType{row.attr_type}),
      attackType(eMonsterAttackType{row.attack_type}), priority(priority), hpRate(hpRate), coolTime(coolTime * 0.001f),
      castingStateTime(row.casting_time * 0.001f), attackStateTime(stateTime * 0.001f),
      isCastingIgnoreState(isCastingIgnoreState), knockback_x(row.knockback_x), effectGroupDataList(std::move(effects)),
      skillAreaEffect(row.skill_effect_area), tickCount(row.tick_count), tickTime(row.tick_time * 0.001f),
      atkRectLeft(row.attack_rect_left), atkRectTop(row.attack_rect_top), atkRectRight(row.attack_rect_right),
      atkRectBot(row.attack_rect_bottom), dmgRectX(row.damage_rect_x), soundconditionid(row.sound_id) {}
