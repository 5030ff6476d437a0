#include "engine/BoxCollider.h"
#include "engine/models/Animation.h"
#include "game/pets/PetManager.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/core/util/StringUtils.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/ui/util/CommonUtilLayout.h"

namespace {

using Group = AssetBundleGroupName;

std::string IdleOf(Animation& animation) {
    for (const auto& state : animation.States())
        if (StringUtils::EndsWith_Fast(state->name, "Idle")) return state->name;
    return "Idle";
}

void PlayIdle(Animation& animation) {
    const std::string name = IdleOf(animation);
    animation.Stop();
    const auto state = animation.State(name);
    if (!state) return;
    state->wrapMode = WrapMode::Loop;
    animation.playAutomatically = name;
    animation.Play(name);
}

Ref<SceneObject> Show(Ref<SceneObject> original, Ref<SceneObject> holder, Vector3 scale, float factor, Vector3 turn) {
    const auto model = Instantiate(original, holder);
    if (!model) return nullptr;
    model->SetLocalPosition({});
    model->SetLocalScale(scale * factor);
    model->SetLocalRotation(Quaternion::Euler(turn.x, turn.y, turn.z));
    if (const auto box = model->GetInChildren<BoxCollider>(true)) box->SetEnabled(false);
    CommonUtil::ChangeLayersRecursively(model, "UI");
    CustomUtils::ChangeOutlineThickness(model, 0.1f); // for windows, where models are much larger than in the field
    if (const auto animation = model->GetInChildren<Animation>(true)) PlayIdle(*animation);
    return model;
}

} // namespace

Ref<SceneObject> PetManager::loadPetPrefabOnUI(int petId, Ref<SceneObject> holder, Vector3 scale, float turn) {
    const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(petId);
    if (!pet || !pet->m_MobData) return nullptr;
    const auto bundles = BundlePatchManager::Instance();
    auto original = bundles->ResourcesLoad<SceneObject>(Group::PublicPet, std::to_string(pet->m_MobData->No));
    if (!original)
        original = bundles->ResourcesLoad<SceneObject>(Group::PublicMonster, Constants::DEFAULT_MONSTER_PREFAB_PATH);
    if (!original) return nullptr;
    const Vector3 own = original->LocalRotation().EulerAngles();
    return Show(original, holder, scale, pet->m_fPetScale, {own.x, turn, own.z});
}

Ref<SceneObject> PetManager::ShowInSlot(int petId, Ref<SceneObject> holder, float turn) {
    constexpr int firstKind = 1;
    constexpr Vector3 scale{37, 37, 37};
    const auto own = loadPetPrefabOnUI(petId, holder, scale, turn);
    return own ? own : loadPetPrefabOnUI(firstKind, holder, scale, turn);
}

Ref<SceneObject> PetManager::loadMonsterPrefabOnUI(int monsterId, Ref<SceneObject> holder, Vector3 scale, float turn) {
    const GlobalMobData* model = GlobalMobDataManager::Instance()->GetMobDataByNo(monsterId, {});
    if (!model) return nullptr;
    const auto bundles = BundlePatchManager::Instance();
    const auto original = model->Sequence.empty()
                              ? bundles->ResourcesLoad<SceneObject>(Group::PublicMonster, model->ImageResource)
                              : bundles->ResourcesLoad<SceneObject>(
                                    Group::PublicMonster, CommonUtil::ConvertSquenceToMonsterSubPath(model->Sequence),
                                    model->ImageResource);
    const float size = MonsterDataManager::Instance()->GetMobData(monsterId)->stat.size;
    return Show(original, holder, scale, size, {0, turn, 0});
}
