#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/skills/EffectGroupData.h"

#include <map>

enum class HORIZONTALINPUT : int;

class EffectGroupDataManager : public OrvaneDataMono<EffectGroupDataManager, eDataManagerType::EffectGroupDataManager> {
public:
    /// In table order; empty for an unknown group.
    auto GetEffectGroupList(int group_id) const { return effectGroupDic.All(group_id); }

    /// The active bone to which effects of this kind are attached; the root if the model has no such bone.
    static Ref<SceneObject> GetEffectTrans(Ref<SceneObject> modelRoot, eEffectGroupPositionType posType);
    /// The bones for all kinds of effects; null for those that the model doesn't have.
    static std::map<eEffectGroupPositionType, Ref<SceneObject>> GetEffectTransDic(Ref<SceneObject> modelRoot);
    /// The local position and Euler angles of an effect.
    static void GetTransformData(const EffectGroupData& row, Vector3 myPos, Vector3 bonePos, Vector3 atkAreaPos,
                                 HORIZONTALINPUT facingDir, Vector3& skillPos, Vector3& skillRot, bool offsetFlip);
    /// Like GetTransformData, for a preview, where the character faces neither left nor right.
    static void GetTransformViewData(const EffectGroupData& row, Vector3 myPos, Vector3 bonePos, Vector3 atkAreaPos,
                                     Vector3& skillPos, Vector3& skillRot, bool offsetFlip);

    void ReadData(OrvaneDB& db) override;

private:
    Table<&EffectGroupData::group_id, Duplicates::FirstWins> effectGroupDic;
};
