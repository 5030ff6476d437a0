/*
 * Loads the behaviours, skills and monsters, and links them into finished MonsterGameData objects.
 * Searches for a monster or behaviour fall back to a default, while a search for a skill can
 * return null.
 */
#include "ground/data/tables/monsters/MonsterDataManager.h"

#include "engine/Errors.h"
#include "ground/core/Debugs.h"

TABLE_MANAGER(MonsterDataManager);

void MonsterDataManager::ReadData(OrvaneDB& db) {
    // Behaviours and skills come first because the constructor of MonsterGameData calls MakeAI,
    // which searches both tables through this manager.
    tmpMonsterAIDataDic.Read(db.GameDB());
    Report_Progress_Read(0.2f);
    tmpMonsterSkillDataDic.Read(db.GameDB());
    Report_Progress_Read(0.4f);

    const auto rows = db.GameDB()->ReadSQLData<MonsterData>();
    Records<MonsterGameData> monsters(rows.size());
    for (const MonsterData& row : rows) monsters.Add() = MonsterGameData(row);
    mobDataDic.Set(std::move(monsters));

    // The map points into mobDataDic, so it is refilled after Set. Without clear(), try_emplace
    // would keep pointers to the former rows.
    mobSkillDataDic.clear();
    // The first monster with a skill supplies its entry, including priority and hpRate. Normal
    // attacks have id 0, so 0 finds the first monster's normal attack.
    for (const MonsterGameData& monster : mobDataDic.Rows())
        for (const MonsterAIGameData* ai : {&monster.mainAI, &monster.bossAI})
            for (const MonsterSkillGameData& skill : ai->skillDatas) mobSkillDataDic.try_emplace(skill.id, &skill);
    tutorialMobAI = MakeAI(tutorialMonsterAIID);
}

const MonsterGameData* MonsterDataManager::GetMobData(int id, const std::function<void()>& onError) const {
    if (const MonsterGameData* monster = mobDataDic.Find(id)) return monster;
    // Runs before the fallback, so the caller hears of the unknown id even if this ends in a
    // KeyError.
    if (onError) onError();
    if (const MonsterGameData* standIn = mobDataDic.Find(baseMonsterID)) return standIn;
    throw KeyError(Format("MonsterData has neither {0} nor the default monster", id));
}

const MonsterSkillGameData* MonsterDataManager::GetMobSkillData(int id) const {
    const auto found = mobSkillDataDic.find(id);
    return found == mobSkillDataDic.end() ? nullptr : found->second;
}

MonsterAIGameData MonsterDataManager::MakeAI(int id) const {
    for (const int wanted : {id, baseMonsterAIID})
        if (const MonsterAIData* row = tmpMonsterAIDataDic.Find(wanted)) return MonsterAIGameData(*row);
    Debugs::LogErrorFormat("MonsterAIData has neither {0} nor the default row", id);
    return MonsterAIGameData(MonsterAIData{});
}
