/*
 * Loads the common animation clips of a test scene from a bundle folder when its action is
 * triggered. Whatever job and weapon are asked for, GetAnimationClips returns this one list, which
 * is empty until then.
 */
#include "devtools/samples/SampleResourceManager.h"

#include "engine/Fields.h"
#include "engine/bundles/AssetBundle.h"

COMPONENT(SampleResourceManager);

static PerRun<Ref<SampleResourceManager>> resourceManager;
Ref<SampleResourceManager> SampleResourceManager::Instance() { return *resourceManager; }
void SampleResourceManager::OnWake() { *resourceManager = this; }

void SampleResourceManager::NameFields(Fields& f) {
    f.Action("LoadAnimationResources", &SampleResourceManager::LoadAnimationResources);
}

void SampleResourceManager::LoadAnimationResources() {
    const auto [bundle, folder] = AssetBundle::Locate("Orvane_Animations/Common");
    // Loading again replaces the clips instead of adding duplicates.
    commonAnimationResource.clear();
    // Only assets of the AnimationClip kind are requested, which the static cast below relies on.
    for (const auto& each : bundle->LoadAll(AnimationClip::Kind, folder))
        commonAnimationResource.push_back(std::static_pointer_cast<AnimationClip>(each));
}
