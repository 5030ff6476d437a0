#pragma once
#include "engine/Pending.h"
#include "ground/core/Singleton.h"

/// The greetings and dances that the player can show.
class SocialMotionManager : public SingletonGameObject<SocialMotionManager> {
public:
    void SetBasicSocialMotionState() { PENDING("social motions"); }
    /// Gives the effect's additive and blended particles AdditiveShader and MultipleShader, which heed the stencil.
    void UseStencilShaders(Ref<SceneObject> effect) { PENDING("particles inside a stencil"); }
    bool isTouchAvaliable(bool showMsg) const { return PENDING("social motions", false); }
};
