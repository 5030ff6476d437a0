#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/models/Animation.h"
#include "ground/core/util/CustomUtilsScene.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct Listener : Component, AnimationEventReceiver {
    std::vector<std::string> heard;
    std::function<void()> then;
    void OnAnimationEvent(const AnimationEvent& event) override {
        heard.push_back(event.functionName);
        if (then) then();
    }
};

/// A model with a leg and an arm. Its clips move both along x.
struct AnimationTest : testing::Test {
    Engine engine;
    Ref<SceneObject> model = SceneObject::Create("model");
    Ref<SceneObject> leg = SceneObject::Create("leg", model), arm = SceneObject::Create("arm", model);
    Ref<Animation> animation = model->Add<Animation>();
    Ref<Listener> listener = model->Add<Listener>();

    AnimationTest() {
        Clock::Hold();
        engine.Frame();
    }
    Ref<AnimationState> Add(const char* name, float from, float to, WrapMode wrapMode, int layer = 0) {
        const auto clip = std::make_shared<AnimationClip>(AnimationClip{name, 1});
        for (const char* bone : {"leg", "arm", "tail"})
            clip->tracks.push_back({bone, AnimationClip::Channel::Position, {0, 1}, {{from}, {to}}});
        const auto state = animation->AddClip(clip);
        state->wrapMode = wrapMode;
        state->layer = layer;
        return state;
    }
    float LegAfter(double seconds) {
        for (long i = std::lround(seconds / 0.05); i > 0; i--) {
            Clock::Advance(0.05);
            engine.Frame();
        }
        return leg ? leg->LocalPosition().x : 0;
    }
};

TEST_F(AnimationTest, WrapModeDecidesHowAClipEnds) {
    const std::tuple<WrapMode, float, bool> cases[] = {
        {WrapMode::Once, 10, false}, {WrapMode::Loop, 2.5f, true}, {WrapMode::ClampForever, 10, true}};
    for (const auto& [wrapMode, place, playing] : cases) {
        Add("a", 0, 10, wrapMode);
        animation->Play("a");
        EXPECT_NEAR(LegAfter(1.25), place, 0.01);
        EXPECT_EQ(animation->IsPlaying("a"), playing);
    }
}

TEST_F(AnimationTest, CrossFadeReplacesItsLayerAndHigherLayersCoverIt) {
    Add("idle", 2, 2, WrapMode::Loop);
    Add("run", 4, 4, WrapMode::Loop);
    Add("hit", 9, 9, WrapMode::Once, 3)->AddMixingTransform(arm);
    animation->Play("idle");
    animation->CrossFade("run", 0.4f);
    EXPECT_NEAR(LegAfter(0.1), 2.5, 0.01);
    EXPECT_NEAR(LegAfter(0.4), 4, 0.01);
    EXPECT_FALSE(animation->IsPlaying("idle"));

    animation->Play("hit");
    EXPECT_NEAR(LegAfter(0.5), 4, 0.01);
    EXPECT_NEAR(arm->LocalPosition().x, 9, 0.01);
    LegAfter(0.8);
    EXPECT_NEAR(arm->LocalPosition().x, 4, 0.01);
}

TEST_F(AnimationTest, AdditiveClipAddsItsMovementSinceTheStart) {
    Add("run", 4, 4, WrapMode::Loop);
    const auto nod = Add("nod", 10, 12, WrapMode::ClampForever, 1);
    nod->blendMode = AnimationBlendMode::Additive;
    nod->AddMixingTransform(arm);
    animation->Play("run");
    animation->Blend("nod", 0.5f, 0);
    EXPECT_NEAR(LegAfter(2), 4, 0.01);
    EXPECT_NEAR(arm->LocalPosition().x, 5, 0.01);
}

TEST_F(AnimationTest, RestartFadesFromTheCurrentPoseWithoutOldEvents) {
    Add("a", 0, 10, WrapMode::Loop)->clip->AddEvent({"late", 0.6f});
    animation->Play("a");
    LegAfter(0.5);
    animation->CrossFadeAnew("a", 0.2f);
    EXPECT_NEAR(LegAfter(0.1), (6 + 1) / 2.0, 0.01);
    EXPECT_NEAR(LegAfter(0.2), 3, 0.01);
    EXPECT_THAT(listener->heard, ElementsAre());
}

TEST_F(AnimationTest, EventsFireOncePerLoopInBothDirections) {
    const auto state = Add("a", 0, 10, WrapMode::Loop);
    for (const AnimationEvent& each : {AnimationEvent{"end", 1}, {"start", 0}, {"middle", 0.5f}})
        state->clip->AddEvent(each);
    animation->Play("a");
    LegAfter(1.6);
    EXPECT_THAT(std::exchange(listener->heard, {}), ElementsAre("start", "middle", "end", "start", "middle"));

    animation->Stop();
    state->wrapMode = WrapMode::Once;
    CustomUtils::Play(animation, "a", true);
    EXPECT_NEAR(LegAfter(0.2), 8, 0.01);
    LegAfter(1);
    EXPECT_THAT(listener->heard, ElementsAre("end", "middle", "start"));
}

TEST_F(AnimationTest, EventListenerCanDestroyTheModel) {
    const auto clip = Add("a", 0, 10, WrapMode::Once)->clip;
    clip->events = {{"one", 0.01f}, {"two", 0.02f}};
    int calls = 0;
    listener->then = [&] {
        calls++;
        DestroyNow(model);
    };
    animation->Play("a");
    LegAfter(0.2);
    EXPECT_EQ(calls, 1);
}

} // namespace
