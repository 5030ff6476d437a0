/*
 * Runs the UI effects for simulated time and compares positions, scales, colours and messages with
 * values worked out by hand. The first tests chain animation steps through a window that records
 * what it hears; the others cover a window's closing move and the looping components. Pass
 * advances in frames of 0.05 seconds, so several checks allow about a frame of error. Components
 * that change an object's transform or colour must put the old value back when they stop.
 */
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/effects/LoopingEffects.h"
#include "ground/ui/widgets/effects/UIAnimationController.h"
#include "ground/ui/widgets/effects/UIAnimations.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/engine/sprites/SpriteStage.h"
#include "tests/support/ground/SampleWorld.h"

namespace {

using EffectsTest = SpriteStage;
using CountDownTest = SampleWorld;

// Serves both as the owner of the animation's coroutines and as the listener, so removing the
// coroutines of this component stops the steps still running. Messages are joined as "name:message
// " in the order they arrive.
struct Window : Component, IUIAnimMessageListner {
    std::string heard;
    void SendAnimationMessage(const std::string& name, const std::string& message) override {
        heard += name + ":" + message + " ";
    }
    static Ref<Window> Playing(Ref<SceneObject> made) {
        const auto window = made->Add<Window>();
        UIAnimationSystem::StartAnimation(window, made->Get<IUIAnimationComponent>(), window);
        return window;
    }
};

} // namespace

TEST_F(EffectsTest, AnimationStepsStartWhenThePreviousOneEnds) {
    // A leads to B and C, which run side by side, and B leads to D. B moves the object C from its
    // own place to D's, and D's scaling may start only after that second. B and C have no
    // animationName and add nothing to the recorded text.
    const auto made = Make(R"({"ScaleAnimation": {"animationName": "A", "nextAnimations": ["B", "C"]}, "children": {
        "B": {"MovingAnimation": {"time": 1, "nextAnimations": ["D"], "target": "C", "start": "B", "dest": "D"}},
        "C": {"Kit2dSprite": {}, "AlphaValueAnimation": {"time": 4, "targetSprites": ["."]}},
        "D": {"position": [10, 0], "ScaleAnimation": {"animationName": "D", "time": 1, "targets": ["."]}}}})");
    const auto window = Window::Playing(made);
    EXPECT_EQ(window->heard, "A:Start ");
    Pass(0.55f);
    EXPECT_NEAR(made->Find("C")->LocalPosition().x, 5, 0.6f);
    EXPECT_EQ(window->heard, "A:Start ");
    // After 1.55 seconds B has ended and D has run for about half of its second.
    Pass(1);
    EXPECT_EQ(made->Find("C")->LocalPosition().x, 10);
    EXPECT_EQ(window->heard, "A:Start D:Start ");
    EXPECT_NEAR(made->Find("D")->LocalScale().x, 0.45f, 0.06f);

    // The fade on C has run for about 1.5 of its 4 seconds. Had it gone on, the next 4 seconds
    // would bring alpha to 1 instead of leaving it near 0.375.
    CoroutineManager::Instance()->RemoveAllCoroutines(window);
    Pass(4);
    EXPECT_NEAR(made->Find("C")->Get<Kit2dSprite>()->Color().a, 1.5f / 4, 0.02f);
}

TEST_F(EffectsTest, CircularAnimationStepsAreRefused) {
    // The root leads to B, B to C and C back to B, so following the steps would have no end.
    ExpectError("lead in a circle");
    EXPECT_EQ(Window::Playing(Make(R"({"children": {"B": {"ScaleAnimation": {"nextAnimations": ["C"]}},
        "C": {"ScaleAnimation": {"nextAnimations": ["B"]}}}, "ScaleAnimation": {"nextAnimations": ["B"]}})"))
                  ->heard,
              "");
}

TEST_F(CountDownTest, ShowsEachSecondDownToZeroAndThenReports) {
    const auto made = SpriteStage::Make(R"({"Label": {},
        "TimeTextAnimation": {"animationName": "Count", "time": 2, "target": ".", "contents": "{0}s{1}"}})");
    const auto window = Window::Playing(made);
    const auto tenths = [&](int count) {
        while (count--) Frame(0.1);
    };
    // Checking at 0.7, 1.7 and 2.7 seconds stays clear of the moments when the text changes. Zero
    // is shown for a second too, so a time of 2 takes about 3 seconds before Finished arrives.
    // Just {0} is filled in; {1} stays as written.
    tenths(7);
    for (const char* text : {"2s{1}", "1s{1}", "0s{1}"}) {
        EXPECT_EQ(made->Get<CustomTextMesh>()->Text(), text);
        EXPECT_EQ(window->heard, "");
        tenths(10);
    }
    EXPECT_EQ(window->heard, "Count:Finished ");
}

TEST_F(EffectsTest, WindowShrinksButItsTouchBlockStays) {
    const auto made = Make(R"({"UIAnimationController": {},
                               "children": {"touchLimitBlock": {"position": [1, 2, 3]}}})");
    const auto controller = made->Get<UIAnimationController>();
    bool ended = false;
    controller->StartRoutine(controller->TransformUI_Normal(made, 1.5f, {}, {10, 0}, false, [&] { ended = true; }));
    Pass(0.5f);
    EXPECT_NEAR(made->Position().x, 5, 0.01f);
    // The block is a child of the shrinking window, so its world scale stays 1 only if something
    // keeps it out of the parent's scaling.
    EXPECT_EQ(controller->touchLimitBlock->WorldScale().x, 1);
    Pass(1.1f);
    EXPECT_TRUE(ended);
    EXPECT_EQ(made->LocalScale(), (Vector3{0, 0, 1}));
    // The window's x and y scale are 0 by now, and a local position can't be worked out from a
    // world position under such a parent.
    EXPECT_EQ(made->Find("touchLimitBlock")->LocalPosition(), (Vector3{1, 2, 3}));
}

TEST_F(EffectsTest, PulseRunsOnlyWhenEnabledAndRestoresTheScale) {
    const auto made = Make(R"({"scale": [2, 2, 2], "TweensScale": {"scaleUpDurationTime": 1}})");
    const auto pulse = made->Get<TweensScale>();
    Pass(0.5f);
    EXPECT_EQ(made->LocalScale().x, 2);
    pulse->SetEnabled(true);
    Pass(0.5f);
    // The pulse runs below the object's own scale of 2, so that value has to be remembered and put
    // back at the end.
    EXPECT_NEAR(made->LocalScale().x, 1.1f, 0.035f);
    Pass(2.6f);
    EXPECT_FALSE(pulse->Enabled());
    EXPECT_EQ(made->LocalScale().x, 2);

    // An endless pulse can't reach its own end, so deactivating the object has to restore the
    // scale.
    pulse->tweenScaleDurationTime = INFINITY;
    pulse->SetEnabled(true);
    Pass(5);
    EXPECT_LE(made->LocalScale().x, 1.3f);
    made->SetActive(false);
    EXPECT_EQ(made->LocalScale().x, 2);
}

TEST_F(EffectsTest, LoopsRunOnlyWhileEnabled) {
    const auto made = Make(R"({"position": [1, 2], "Kit2dSprite": {}, "Twinkle": {"target": "Light"},
        "FadeColor": {"fadeColor": {"keys": [{"color": "#000000"}, {"time": 1, "color": "#ff0000"}]}},
        "CloudMove": {"moveRange": 15, "speed": 0.2}, "SpinMove": {"direction": "LEFT", "Speed": 2},
        "children": {"Light": {}}})");
    Pass(0.75f);
    EXPECT_FALSE(made->Find("Light")->ActiveSelf());
    Pass(0.5f);
    EXPECT_TRUE(made->Find("Light")->ActiveSelf());
    // The colour follows the clock, not the time since the start: red rises for one second and
    // falls for the next. At 1.25 the nearest even second is 2, which gives 0.75.
    const float fromEvenSecond = std::fabs(std::remainder(Clock::UnscaledTime(), 2.f));
    EXPECT_NEAR(made->Get<Kit2dSprite>()->Color().r, fromEvenSecond, 0.01f);
    // A moveRange of 15 pixels is 2 units, and a speed of 0.2 advances the sine by 1 radian a
    // second.
    EXPECT_NEAR(made->LocalPosition().y, 2 + 2 * std::sin(1.25f), 0.01f);
    EXPECT_NEAR(made->LocalRotation().EulerAngles().z, 50, 0.1f);
    made->SetActive(false);
    EXPECT_EQ(made->LocalPosition(), (Vector3{1, 2, 0}));
    EXPECT_EQ(made->Get<Kit2dSprite>()->Color(), Color{});
}

TEST_F(EffectsTest, PointersStillBobAfterAMonth) {
    const auto made = Make(R"({"CloudMove": {"moveRange": 10, "speed": 2}})");
    // At 2,592,000 seconds a float can only step by 0.25, which is five of these frames. A phase
    // computed from such a time would jump and miss the turning points; the swing should come
    // close to its full 20 pixels.
    Clock::Advance(30 * 86400);
    float lowest = INFINITY, highest = -INFINITY;
    for (int frame = 0; frame < 20; frame++) {
        Pass(0.05f);
        lowest = std::min(lowest, made->LocalPosition().y);
        highest = std::max(highest, made->LocalPosition().y);
    }
    EXPECT_GT((highest - lowest) * PixelsPerUnit, 18);
}

TEST_F(EffectsTest, FramesShowOneByOneAndAReplayStartsOver) {
    const auto frames = Make(R"({"PrefabAnimation": {"frameDelay": 0.5, "frameList": ["a", "b", "c"],
        "scaleCurve": [{"keys": [{"value": 3}]}]}, "children": {"a": {}, "b": {}, "c": {}}})")->Get<PrefabAnimation>();
    // Joins the names of all visible frames, so a single letter also proves that the others are
    // hidden.
    const auto shownAfter = [&](float seconds) {
        Pass(seconds);
        std::string names;
        for (const auto& each : frames->frameList) names += each->ActiveSelf() ? each->name : "";
        return names;
    };
    frames->PlayOnce();
    EXPECT_EQ(frames->frameList[0]->LocalScale(), (Vector3{3, 3, 1}));
    EXPECT_EQ(shownAfter(0.75f), "b");
    // Starts again while b is showing. If the first run went on as well, two frames would be
    // visible at once.
    frames->PlayOnce();
    // The first step is half a delay, so the checks fall in the middle of each frame, at 0.25,
    // 0.75 and 1.25 seconds. After c nothing is shown, and index stays on the last frame.
    for (const char* expected : {"a", "b", "c", "", ""})
        EXPECT_EQ(shownAfter(*expected == 'a' ? 0.25f : 0.5f), expected);
    EXPECT_EQ(frames->index, 2);
}
