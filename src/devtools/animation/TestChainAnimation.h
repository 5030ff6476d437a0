#pragma once
#include "devtools/animation/CallCrossFade.h"
#include "devtools/bench/ScreenButtons.h"

/// Plays clips in sequence on a model: a start, a chain, and an end. The chain's clip decides when to fade into the
/// end.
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
    int counter = 0;    // index of the current clip of the chain; stays 0, so only the first one is played
    bool reset = false; // ends the sequence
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
