/*
 * Serves the attack events grouped by skill. The groups point to rows of `events`, so the two
 * tables must be reloaded together, as ReadData does.
 */
#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/skills/AttackTimeData.h"

class AttackTimeDataManager : public OrvaneDataMono<AttackTimeDataManager, eDataManagerType::AttackTimeDataManager> {
public:
    /// Null if the skill has no events.
    const AttackTimeDataGroup* GetAttackTimeDataGroup(int skill_id) const {
        return attackTimeDataGroupDic.Find(skill_id);
    }
    void ReadData(OrvaneDB& db) override;

private:
    // Many events share a skill_id, which is why this key allows duplicates.
    Table<&AttackTimeData::skill_id, Duplicates::FirstWins> events;
    Table<&AttackTimeDataGroup::skill_id> attackTimeDataGroupDic;
};
