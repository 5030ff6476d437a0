#pragma once
#include "devtools/animation/CallCrossFade.h"
#include "devtools/bench/ScreenButtons.h"

/// Plays clips one after the other on a model: a start, a chain, and an end that the chain's clip fades into when it
/// says so.
class TestChainAnimation : public Component, public CrossFadeListener {
public:
    using Clip = std::shared_ptr<AnimationClip>;
    struct Chain {
        Clip startAnimation;
        WrapMode startWrapMode = WrapMode::Loop;
        std::vector<Clip> chainAnimation;
        Clip endAnimation;
        WrapMode endWrapMode = WrapMode::Once;
        void NameFields(Fields& f);
    };
    Ref<SceneObject> modelTemplate, model;
    Chain chain;
    int counter = 0;    // of the chain's clip that plays. It never moves on: a run plays the first
    bool reset = false; // ends a run
    bool isPlayingChain = false, useCrossfade = false, resetAnimations = false;
    float crossFadeTime = 0.3f;

    void SetAnim();
    void PlayChain() { StartRoutine(ChainAnimation()); }
    Routine ChainAnimation();
    void CrossFadeBegin() override;

    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    Animation& Clips() const { return *model->Get<Animation>(); }
    ScreenButtons buttons{this};
};
