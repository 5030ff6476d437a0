/*
 * Loads the visual effect rows and works out where an effect sits and which way it faces. Finding
 * bones and placing effects are separate steps: the placement methods take positions from the
 * caller, not a model. They keep no state and write their results to the two output references.
 */
#include "ground/data/tables/skills/EffectGroupDataManager.h"

#include "ground/core/util/MoveInput.h"

TABLE_MANAGER(EffectGroupDataManager);

void EffectGroupDataManager::ReadData(OrvaneDB& db) { effectGroupDic.Read(db.ClientDB()); }

using enum eEffectGroupPositionType;

static Ref<SceneObject> FindBone(SceneObject& modelRoot, eEffectGroupPositionType type) {
    // These two kinds need no search and give the root itself, so they are never null.
    if (type == ROOT || type == ATTACK_AREA) return &modelRoot;
    for (SceneObject* each : modelRoot.Tree(false))
        if (each->name == EffectGroupPositionType::GetBoneName(type)) return each;
    return nullptr;
}

Ref<SceneObject> EffectGroupDataManager::GetEffectTrans(Ref<SceneObject> modelRoot, eEffectGroupPositionType posType) {
    const auto bone = FindBone(*modelRoot, posType);
    return bone ? bone : modelRoot;
}

std::map<eEffectGroupPositionType, Ref<SceneObject>> EffectGroupDataManager::GetEffectTransDic(
    Ref<SceneObject> modelRoot) {
    std::map<eEffectGroupPositionType, Ref<SceneObject>> bones;
    for (const auto& each : EffectGroupPositionType::GetList())
        bones[each.posType] = FindBone(*modelRoot, each.posType);
    return bones;
}

void EffectGroupDataManager::GetTransformData(const EffectGroupData& row, Vector3 myPos, Vector3 bonePos,
                                              Vector3 atkAreaPos, HORIZONTALINPUT facingDir, Vector3& skillPos,
                                              Vector3& skillRot, bool offsetFlip) {
    const bool inWorld = row.eCreate_type() == eEffectGroupCreateType::WORLD;
    // Any direction but RIGHT counts as turned, NONE included.
    const bool turned = row.eRotate_type() == eEffectGroupRotateType::Changeable && facingDir != HORIZONTALINPUT::RIGHT;
    const auto at = row.ePosition_type();
    // An attached effect starts from zero because its position is relative to its parent. The
    // range test relies on the order of the enumerators from HEAD to TAIL.
    const Vector3 base = !inWorld                   ? Vector3{}
                         : at == ATTACK_AREA        ? atkAreaPos
                         : at >= HEAD && at <= TAIL ? bonePos
                                                    : myPos;
    // With posx 2, a turned effect lands at base x minus 2 if offsetFlip is set, otherwise at plus
    // 2.
    skillPos = base + Scale(row.offset(), {turned && offsetFlip ? -1.f : 1.f, 1, 1});
    skillRot = {0, inWorld && turned ? 180.f : 0.f, 0};
}

void EffectGroupDataManager::GetTransformViewData(const EffectGroupData& row, Vector3 myPos, Vector3 bonePos,
                                                  Vector3 atkAreaPos, Vector3& skillPos, Vector3& skillRot, bool) {
    GetTransformData(row, myPos, bonePos, atkAreaPos, HORIZONTALINPUT::NONE, skillPos, skillRot, false);
    // A changeable world effect arrives here with 180 and gets 90; the rest stay at 0.
    if (skillRot.y != 0) skillRot.y = 90;
}
