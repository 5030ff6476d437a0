#pragma once
#include "engine/SceneObject.h"
#include "engine/models/AnimationClip.h"
#include "ground/core/ValueSets.h"

#include <map>

/// The clips of a test scene: for all, for a job and for a weapon.
class SampleResourceManager : public Component {
public:
    using Clips = std::vector<std::shared_ptr<AnimationClip>>;
    static Ref<SampleResourceManager> Instance(); // the latest; absent if no scene has one

    std::map<WeaponType, Clips> weaponAnimationResource; // nothing fills these two
    std::map<JobBaseType, Clips> classAnimationResource;
    Clips commonAnimationResource;

    void LoadAnimationResources();
    Clips GetAnimationClips(JobBaseType jobType, WeaponType weaponType) const { return commonAnimationResource; }
    std::shared_ptr<AnimationClip> GetAnimationClip(const std::string& animationID) const { return nullptr; }
    void LoadResources() {}

    void NameFields(Fields& f) override;
    void OnWake() override;
};
