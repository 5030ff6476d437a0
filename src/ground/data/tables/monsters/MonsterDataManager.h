#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/monsters/MonsterGameData.h"

/// The kinds of monster, their behaviours and their skills.
class MonsterDataManager : public OrvaneDataMono<MonsterDataManager, eDataManagerType::MonsterDataManager> {
public:
    static constexpr int baseMonsterID = 810000101; // the default monster, and the default model
    static constexpr int baseMonsterAIID = 1;       // the default behaviour
    static constexpr int tutorialMonsterAIID = 1000;

    /// Never null: an unknown id runs `onError`, if there is one, and gives the default monster. Throws KeyError if the
    /// table lacks that too.
    const MonsterGameData* GetMobData(int id, const std::function<void()>& onError = nullptr) const;
    /// Null for a skill that no monster has.
    const MonsterSkillGameData* GetMobSkillData(int id) const;
    /// The behaviour of that id, else the default one; if that is missing too, one that does nothing.
    MonsterAIGameData MakeAI(int id) const;

    void ReadData(OrvaneDB& db) override;

    MonsterAIGameData tutorialMobAI; // what monsters do in the tutorial, whatever their own rows say
    Table<&MonsterAIData::ai_id> tmpMonsterAIDataDic;
    Table<&MonsterSkillData::mskill_id> tmpMonsterSkillDataDic;

private:
    Table<&MonsterGameData::monsterID> mobDataDic;
    std::unordered_map<int, const MonsterSkillGameData*> mobSkillDataDic;
};
