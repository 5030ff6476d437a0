/*
 * Converts a row of MonsterAIData into the values the game works with, and picks the steps of a
 * patrol. The constructor fills the attack slots from the row, MonsterDataManager's skill table
 * and the effect groups, so those tables have to be read first. The patrol methods change nothing:
 * the same index and state give the same step.
 */
#include "ground/data/tables/monsters/MonsterAIGameData.h"

#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/monsters/RandomDataManager.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"

namespace {

std::vector<const EffectGroupData*> EffectsOf(int group) {
    std::vector<const EffectGroupData*> effects;
    // Keeps addresses, not copies, so the rows must outlive the monster's data.
    for (const EffectGroupData& effect : EffectGroupDataManager::Instance()->GetEffectGroupList(group))
        effects.push_back(&effect);
    return effects;
}

MonsterSkillGameData SkillOf(int id, int priority, float hpRate) {
    // Id 0 marks an empty slot and isn't searched for. An id without a row also gives a
    // placeholder, which keeps the id.
    const MonsterSkillData* row = id ? MonsterDataManager::Instance()->tmpMonsterSkillDataDic.Find(id) : nullptr;
    if (!row) return MonsterSkillGameData(id);
    return {*row, true, priority, hpRate, row->skill_effect_time, row->cool_time, row->casting_ignore_state == 1,
            EffectsOf(row->effect_group_id)};
}

} // namespace

// An aggro_range of 250 gives a searchRange of 2.5 and a searchRadius of 6.25. A chase_time of
// 2000 with a chase_giveup of 3 gives 6 seconds.
MonsterAIGameData::MonsterAIGameData(const MonsterAIData& row)
    : baseData(row), id(row.ai_id), searchRange(row.aggro_range / 100.f), searchRadius(searchRange * searchRange),
      attackRange(row.normal_attack_range / 100.f), attackRadius(attackRange * attackRange),
      moveSpeed(row.move_speed / 100.f), chaseSpeed(row.chase_speed / 100.f),
      patternCount(row.pattern_count), moveMaxTime(row.move_time_max),
      chaseStateTime(row.chase_time * row.chase_giveup / 1000.f) {
    // The normal attack has no row of its own, so its id and damage are 0, and its times and
    // effects come from the AI row.
    skillDatas[0] = {MonsterSkillData{}, false, 0, 1, row.normal_attack_time, row.normal_attack_delay, true,
                     EffectsOf(row.normal_effect_group_id)};
    for (size_t i = 1; i < skillDatas.size(); i++)
        skillDatas[i] = SkillOf(row.GetSkillIDArr()[i], row.GetSkillPriorityArr()[i], row.GetSkillHpRateArr()[i]);
}

int MonsterAIGameData::GetRandomPatternTime(int index, MobPatternStateType state) const {
    const RandomDataManager& table = *RandomDataManager::Instance();
    return state == MobPatternStateType::IDLE ? table._GetRandom(index, baseData.idle_time_min, baseData.idle_time_max)
                                              : table._GetRandom(index, baseData.move_time_min, baseData.move_time_max);
}

MobPatternStateType MonsterAIGameData::GetRandomPatternStateType(int index, MobPatternStateType previous) const {
    using enum MobPatternStateType;
    const int drawn = RandomDataManager::Instance()->_GetRandom(index, 1000);
    // With idle_prob 300, a draw of 299 keeps an idle monster idle and 300 makes it move. With
    // move_prob 600, a moving one goes on at 599 and stops at 600.
    return (previous == MOVE ? drawn < baseData.move_prob : drawn >= baseData.idle_prob) ? MOVE : IDLE;
}
