#include "features/housing/placement/IFurnitureShower.h"

#include "engine/Clock.h"
#include "engine/Layers.h"
#include "engine/PerRun.h"
#include "engine/particles/ParticleSystem.h"
#include "ground/data/bundles/BundlePatchManager.h"

static PerRun<int> pressedNodes;
static constexpr float SecondsToFade = 5;

int IFurnitureShower::TouchedNodeCount() { return *pressedNodes; }

void IFurnitureShower::SetPressed(bool pressed) {
    if (std::exchange(isPressed, pressed) != pressed) *pressedNodes += pressed ? 1 : -1;
}

void IFurnitureShower::OnDestroy() { SetPressed(false); }

void IFurnitureShower::ListenToTouches(SceneObject& object, Vector3 center, Vector3 size) {
    object.layer = Layers::ByName("3DObjects");
    boxCollider = object.Add<BoxCollider>();
    boxCollider->center = center;
    boxCollider->size = size;
    uiItem = object.Add<Kit2dUIItem>();
    uiItem->OnDown.Add(this, [this] {
        SetPressed(true);
        if (onTouchDown) onTouchDown(*fObject);
    });
    uiItem->OnRelease.Add(this, [this] {
        SetPressed(false);
        if (onTouchRelease) onTouchRelease(*fObject);
    });
}

Ref<SceneObject> IFurnitureShower::AddEffect(const char* name, SceneObject& parent, Vector3 position) {
    const auto effect = BundlePatchManager::Instance()->ResourcesLoadAndInstantiate<SceneObject>(
        AssetBundleGroupName::PublicEffect, name);
    if (!effect) return nullptr;
    effect->SetParent(&parent, false);
    effect->SetLocalPosition(position);
    effect->SetLayerOfTree(Layers::ByName("3DObjects"));
    effects.push_back(effect);
    return effect;
}

void IFurnitureShower::StartDisappear() {
    disappearingTimer = SecondsToFade;
    for (const auto& old : disappearing) Destroy(old);
    disappearing = std::exchange(effects, {});
    for (const auto& effect : disappearing)
        if (effect)
            for (const auto& particles : effect->GetAllInChildren<ParticleSystem>(true)) particles->Stop();
}

void IFurnitureShower::OnFixedStep() {
    if (disappearing.empty() || (disappearingTimer -= Clock::FixedStep()) >= 0) return;
    for (const auto& effect : std::exchange(disappearing, {})) Destroy(effect);
}
