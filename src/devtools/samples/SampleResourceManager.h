#pragma once
#include "engine/SceneObject.h"
#include "engine/models/AnimationClip.h"
#include "ground/core/ValueSets.h"

#include <map>

/// The animation clips of a test scene: common ones, those for a job and those for a weapon.
class SampleResourceManager : public Component {
public:
    using Clips = std::vector<std::shared_ptr<AnimationClip>>;
    static Ref<SampleResourceManager> Instance(); // the last one created; null if there is none

    std::map<WeaponType, Clips> weaponAnimationResource; // these two are always empty
    std::map<JobBaseType, Clips> classAnimationResource;
    Clips commonAnimationResource;

    void LoadAnimationResources();
    Clips GetAnimationClips(JobBaseType jobType, WeaponType weaponType) const { return commonAnimationResource; }
    std::shared_ptr<AnimationClip> GetAnimationClip(const std::string& animationID) const { return nullptr; }
    void LoadResources() {}

    void NameFields(Fields& f) override;
    void OnWake() override;
};
