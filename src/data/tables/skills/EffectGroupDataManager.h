#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/skills/EffectGroupData.h"

class EffectGroupDataManager
    : public OrvaneDataMono<EffectGroupDataManager, eDataManagerType::EffectGroupDataManager> {
public:
    /// In table order; empty for an unknown group.
    auto GetEffectGroupList(int group_id) const { return effectGroupDic.All(group_id); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&EffectGroupData::group_id, Duplicates::FirstWins> effectGroupDic;
};
