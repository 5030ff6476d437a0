#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/skills/EffectGroupData.h"
#include "engine/Pending.h"

#include <map>

class EffectGroupDataManager
    : public OrvaneDataMono<EffectGroupDataManager, eDataManagerType::EffectGroupDataManager> {
public:
    /// In table order; empty for an unknown group.
    auto GetEffectGroupList(int group_id) const { return effectGroupDic.All(group_id); }
    /// The bones of a model that effects hang on.
    static std::map<eEffectGroupPositionType, Ref<SceneObject>> GetEffectTransDic(Ref<SceneObject> modelRoot) {
        return PENDING("where effects hang", std::map<eEffectGroupPositionType, Ref<SceneObject>>());
    }
    /// The local place and Euler angles of an effect on a preview.
    static void GetTransformViewData(const EffectGroupData& row, Vector3 myPos, Vector3 bonePos, Vector3 atkAreaPos,
                                     Vector3& skillPos, Vector3& skillRot, bool offsetFlip) {
        PENDING("where effects hang");
    }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&EffectGroupData::group_id, Duplicates::FirstWins> effectGroupDic;
};
