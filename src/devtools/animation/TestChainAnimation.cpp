#include "devtools/animation/TestChainAnimation.h"

#include "devtools/samples/SampleResourceManager.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Template.h"
#include "ground/core/Debugs.h"

COMPONENT(TestChainAnimation);

static constexpr float FadeToEnd = 0.3f, Patience = 0.1f;

void TestChainAnimation::Chain::NameFields(Fields& f) {
    f("startAnimation", startAnimation);
    f("startWrapMode", startWrapMode);
    f("chainAnimation", chainAnimation);
    f("endAnimation", endAnimation);
    f("endWrapMode", endWrapMode);
}

void TestChainAnimation::NameFields(Fields& f) {
    f.Optional("model", modelTemplate);
    f("chain", chain);
    f("reset", reset);
    f("useCrossfade", useCrossfade);
    f("crossFadeTime", crossFadeTime);
    f("resetAnimations", resetAnimations);
}

void TestChainAnimation::OnStart() {
    if (modelTemplate) {
        model = Instantiate(modelTemplate, Vector3{});
        model->Add<CallCrossFade>();
        model->SetParent(&Object());
        SetAnim();
        buttons.Add({0, 0, 0.2f, 0.2f}, "Reset", [this] {
            Clips().Stop();
            Clips().Play("Start");
        });
        buttons.Add({0.8f, 0, 0.2f, 0.2f}, "Play", [this] { PlayChain(); });
    }
    if (const auto samples = SampleResourceManager::Instance())
        samples->GetAnimationClips(JobBaseType::WIZARD, WeaponType::Knuckle);
}

void TestChainAnimation::SetAnim() {
    DestroyNow(model->Get<Animation>());
    const auto animation = model->Add<Animation>();
    const auto add = [&](const Clip& clip, const std::string& name, WrapMode wrapMode, int layer) {
        const auto state = animation->AddClip(clip, name);
        if (!state) return;
        state->wrapMode = wrapMode;
        state->layer = layer;
        if (layer > 0) Debugs::Log(state->Length());
    };
    add(chain.startAnimation, "Start", chain.startWrapMode, 0);
    for (size_t i = 0; i < chain.chainAnimation.size(); i++)
        add(chain.chainAnimation[i], std::to_string(i), WrapMode::Once, 1);
    add(chain.endAnimation, "End", chain.endWrapMode, 0);
}

void TestChainAnimation::OnFrame() {
    if (std::exchange(resetAnimations, false)) SetAnim();
}

Routine TestChainAnimation::ChainAnimation() {
    if (std::exchange(isPlayingChain, true)) co_return;
    counter = 0;
    const std::string name = std::to_string(counter);
    Clips().CrossFade(name, useCrossfade ? crossFadeTime : 0);
    const auto state = Clips().State(name); // null if the chain is empty
    const double end = Clock::Time() + (state ? state->Length() : 0);
    while (!reset && Clips().IsPlaying(name) && end >= Clock::Time() - Patience) co_yield nullptr;
    isPlayingChain = false;
}

void TestChainAnimation::CrossFadeBegin() {
    Clips().Stop("Start");
    Debugs::Log("Begin crossfade");
    Clips().CrossFade("End", useCrossfade ? FadeToEnd : 0);
}
