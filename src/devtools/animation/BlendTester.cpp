#include "devtools/animation/AnimationEdit.h"
#include "engine/Fields.h"

COMPONENT(BlendTester);

void BlendTester::NameFields(Fields& f) {
    f.Optional("_animation", _animation);
    f("loopAnimation", loopAnimation);
    f("loopLayer", loopLayer);
    f("blendAnimation", blendAnimation);
    f("blendLayer", blendLayer);
    f("blendMode", blendMode);
    f.Optional("blendRootTransform", blendRootTransform);
    f("loop", loop);
    f("blend", blend);
}

void BlendTester::OnStart() {
    Initialize();
    buttons.Add({0, 0, 0.1f, 0.08f}, "Initialize", [this] { Initialize(); });
    buttons.Add({0.1f, 0, 0.1f, 0.08f}, "Run test", [this] {
        StopAllRoutines();
        StartRoutine(RunTest());
    });
}

void BlendTester::Initialize() {
    if (!_animation) _animation = Object().Get<Animation>();
    if (!_animation || !loopAnimation || !blendAnimation || !blendRootTransform) return;
    const auto looping = _animation->AddClip(loopAnimation, loop); // replaces an earlier clip
    looping->wrapMode = WrapMode::Loop;
    looping->layer = loopLayer;
    const auto blended = _animation->AddClip(blendAnimation, blend);
    blended->wrapMode = WrapMode::Once;
    blended->layer = blendLayer;
    blended->blendMode = blendMode;
    blended->AddMixingTransform(blendRootTransform);
}

Routine BlendTester::RunTest() {
    _animation->Stop();
    _animation->Play(loop);
    while (true) {
        co_yield Yield{Yield::Until::Seconds, 0.5f};
        _animation->Blend(blend);
    }
}
