#include "game/effects/EffectManager.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "user/slots/CommonSlot.h"

#include <filesystem>

Ref<SceneObject> EffectManager::CreateUIEffect(const std::string& uiEffectPath, Ref<SceneObject> parent,
                                               bool bUsePoolMng) {
    return PlaceUIEffect(LoadEffect(uiEffectPath), parent, bUsePoolMng ? uiEffectPath : "");
}

Ref<SceneObject> EffectManager::CreateUIEffectIncludingAssets(const std::string& path, Ref<SceneObject> parent,
                                                              bool bUsePoolMng) {
    if (!Resources::Has(path, Resources::KindOf<SceneObject>())) {
        ReportMissing(path);
        return nullptr;
    }
    return PlaceUIEffect(Resources::Load<SceneObject>(path), parent,
                         bUsePoolMng ? std::filesystem::path(path).stem().string() : "");
}

Ref<SceneObject> EffectManager::PlaceUIEffect(Ref<SceneObject> original, Ref<SceneObject> parent,
                                              std::string_view poolKey) {
    if (!original || !parent) return nullptr;
    std::erase(effectObjectPool, nullptr); // remove null entries: most effects are destroyed with their windows
    const auto effect = poolKey.empty() ? effectObjectPool.emplace_back(Instantiate(original, parent))
                                        : SlotPoolManager::Instance()->GetInstance(original, poolKey);
    effect->SetParent(parent);
    effect->SetLayerOfTree(parent->layer);
    CustomUtils::ResetTransformValues(effect);
    return effect;
}

void EffectManager::ClearUIEffect() {
    for (const auto& each : std::exchange(effectObjectPool, {})) Destroy(each);
    ClearPools();
}

IMPLEMENT_HOOK(CreateSlotEffect, [](const std::string& name, Ref<SceneObject> parent) {
    return EffectManager::Instance()->CreateUIEffect(name, parent, true);
});
