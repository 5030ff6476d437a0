#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/skills/EffectGroupData.h"

#include <map>

enum class HORIZONTALINPUT : int;

class EffectGroupDataManager : public OrvaneDataMono<EffectGroupDataManager, eDataManagerType::EffectGroupDataManager> {
public:
    /// In table order; empty for an unknown group.
    auto GetEffectGroupList(int group_id) const { return effectGroupDic.All(group_id); }

    /// The active bone that effects of this kind hang on; the root where the model has none.
    static Ref<SceneObject> GetEffectTrans(Ref<SceneObject> modelRoot, eEffectGroupPositionType posType);
    /// All of them; absent where the model has none.
    static std::map<eEffectGroupPositionType, Ref<SceneObject>> GetEffectTransDic(Ref<SceneObject> modelRoot);
    /// The local place and Euler angles of a row's effect.
    static void GetTransformData(const EffectGroupData& row, Vector3 myPos, Vector3 bonePos, Vector3 atkAreaPos,
                                 HORIZONTALINPUT facingDir, Vector3& skillPos, Vector3& skillRot, bool offsetFlip);
    /// The same on a preview, which faces neither way.
    static void GetTransformViewData(const EffectGroupData& row, Vector3 myPos, Vector3 bonePos, Vector3 atkAreaPos,
                                     Vector3& skillPos, Vector3& skillRot, bool offsetFlip);

    void ReadData(OrvaneDB& db) override;

private:
    Table<&EffectGroupData::group_id, Duplicates::FirstWins> effectGroupDic;
};
