#pragma once
#include "game/character/model/animation/ACharacterAnimation.h"

/// The base class for pets and monsters. Their templates have a list of clips, and the position in the list defines
/// what a clip is used for.
class RoleAnimation : public ACharacterAnimation {
public:
    using Clips = std::vector<std::shared_ptr<AnimationClip>>;
    Clips setAnimations;

    /// Empty if the list has no clip for this role.
    template <class Role>
    std::string GetAnimationString(Role role) const {
        const auto index = static_cast<size_t>(role);
        return index < setAnimations.size() && setAnimations[index] ? setAnimations[index]->name : "";
    }
    void SetAnimations() override {}

protected:
    struct RoleSetup {
        AnimationLayers layer;
        WrapMode wrapMode;
    };
    void InitRoles(Ref<Animation> animation, Clips animationClips, std::span<const RoleSetup> roles) {
        ACharacterAnimation::Init(animation);
        setAnimations = std::move(animationClips);
        if (anim) anim->animatePhysics = anim->alwaysAnimate = false;
        for (size_t i = 0; i < roles.size(); i++)
            SetAnimation(GetAnimationString(i), roles[i].layer, roles[i].wrapMode);
    }
    void PlayRole(auto role, float speed = 1) { PlayAnimation(GetAnimationString(role), {}, speed); }
};
