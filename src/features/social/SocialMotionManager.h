#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "ground/core/Singleton.h"

enum class E_SOCIAL_MOTION_KIND : int;

/// The greetings and dances that the player can show.
class SocialMotionManager : public SingletonGameObject<SocialMotionManager> {
public:
    void SetBasicSocialMotionState() { PENDING("social motions"); }
    /// Gives the effect's additive and blended particles AdditiveShader and MultipleShader, which heed the stencil.
    void UseStencilShaders(Ref<SceneObject> effect) { PENDING("particles inside a stencil"); }
    Signal<E_SOCIAL_MOTION_KIND> g_OnOpenSocialMotionSlot; // with the player's growth
    Signal<E_SOCIAL_MOTION_KIND> g_OnShowFailMsg;          // a tap on a slot that can't be used
    bool isTouchAvaliable(bool showMsg) const { return PENDING("social motions", false); }
};
