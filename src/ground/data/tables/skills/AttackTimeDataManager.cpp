/*
 * Reads the attack events and gathers them into one group per skill.
 */
#include "ground/data/tables/skills/AttackTimeDataManager.h"

TABLE_MANAGER(AttackTimeDataManager);

void AttackTimeDataManager::ReadData(OrvaneDB& db) {
    events.Read(db.ClientDB());
    Records<AttackTimeDataGroup> groups;
    for (const AttackTimeData& first : events.Rows()) {
        // Find returns a skill's first row, so only that row starts a group and later ones are
        // skipped.
        if (&first != events.Find(first.skill_id)) continue;
        AttackTimeDataGroup& group = groups.Add();
        for (const AttackTimeData& event : events.All(first.skill_id)) group.Add(&event);
    }
    attackTimeDataGroupDic.Set(std::move(groups));
}
