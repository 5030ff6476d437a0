#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/monsters/MonsterGameData.h"

/// The kinds of monsters, their behaviours and their skills.
class MonsterDataManager : public OrvaneDataMono<MonsterDataManager, eDataManagerType::MonsterDataManager> {
public:
    static constexpr int baseMonsterID = 810000101; // the default monster, and the default model
    static constexpr int baseMonsterAIID = 1;       // the default behaviour
    static constexpr int tutorialMonsterAIID = 1000;

    /// Never null: for an unknown id it calls `onError`, if set, and returns the default monster. Throws KeyError if
    /// even that is missing.
    const MonsterGameData* GetMobData(int id, const std::function<void()>& onError = nullptr) const;
    /// Null if no monster has this skill.
    const MonsterSkillGameData* GetMobSkillData(int id) const;
    /// The behaviour with this id, or else the default one. If that is missing too, returns one that does nothing.
    MonsterAIGameData MakeAI(int id) const;

    void ReadData(OrvaneDB& db) override;

    MonsterAIGameData tutorialMobAI; // used for all monsters in the tutorial
    Table<&MonsterAIData::ai_id> tmpMonsterAIDataDic;
    Table<&MonsterSkillData::mskill_id> tmpMonsterSkillDataDic;

private:
    Table<&MonsterGameData::monsterID> mobDataDic;
    std::unordered_map<int, const MonsterSkillGameData*> mobSkillDataDic;
};
