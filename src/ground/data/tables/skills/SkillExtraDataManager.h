/*
 * Keeps the stages of skills under their skill_extra_id, so that a skill row can refer to them by
 * a single number.
 */
#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/skills/SkillExtraData.h"

class SkillExtraDataManager : public OrvaneDataMono<SkillExtraDataManager, eDataManagerType::SkillExtraDataManager> {
public:
    const SkillExtraData* GetData_SkillAdditionalData(int id) const { return skillExDataDic.Find(id); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&SkillExtraData::skill_extra_id> skillExDataDic;
};
