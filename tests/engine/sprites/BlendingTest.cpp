/*
 * Checks how a UI toggle blends between its states, from the model that drives the wired objects
 * up to the toggle that starts several models. The fixture's tree keeps the end values on Off and
 * On; Fade mixes them and its events hand the results to Shade, where the tests read them. The
 * callbacks append characters to one shared string, so a single comparison covers which ones ran
 * and in what order.
 */
#include "ground/ui/widgets/toolkit/MyUIBlendingModel.h"
#include "ground/ui/widgets/toolkit/MyUIColorBlender.h"
#include "ground/ui/widgets/toolkit/MyUIToggle.h"
#include "tests/engine/sprites/SpriteStage.h"

namespace {

struct BlendingTest : SpriteStage {
    // Broken has no datas and so ends at once, while Fade needs the full second. Off leaves out
    // its values and counts as 0, so alpha goes from 0 to 1 and x from 0 to 8.
    Ref<SceneObject> made = Make(R"({
        "MyUIToggle": {"mode": "Blending", "blendingTime": 1, "blendingModels": ["Broken", "Fade"]},
        "children": {
            "Off": {"MyUIInspectorBlendingData": {"useFloatBlending": true}},
            "On": {"MyUIInspectorBlendingData": {"floatValue": 1,
                                                 "useVector3Blending": true, "vector3Value": [8, 0, 0]}},
            "Shade": {"Kit2dSprite": {}},
            "Broken": {"MyUIBlendingModel": {}},
            "Fade": {"MyUIBlendingModel": {"datas": ["Off", "On"]},
                     "on": {"floatBlendingEvent": "Shade.SetAlpha",
                            "vector3BlendingEvent": "Shade.SetLocalPosition"}}}})");
    Ref<MyUIToggle> toggle = made->Get<MyUIToggle>();
    Ref<MyUIBlendingModel> model = made->Find("Fade")->Get<MyUIBlendingModel>();
    std::string calls;

    BlendingTest() {
        toggle->onBeforeToggleStart.Add({}, Call('<'));
        toggle->onAfterToggleFinish.Add({}, Call('>'));
    }
    struct Mark {
        std::string& calls;
        char mark;
        void operator()(const auto&) const { calls += mark; }
    };
    Mark Call(char mark) { return {calls, mark}; }
    float Alpha() { return made->Find("Shade")->Get<Kit2dSprite>()->Color().a; }
};

} // namespace

TEST_F(BlendingTest, BlendingDrivesWiredObjectsEvenWhilePaused) {
    Clock::SetScale(0);
    model->StartBlending(0, 1, 1, Call('a'));
    Pass(0.5f);
    EXPECT_NEAR(Alpha(), 0.5f, 0.001f);
    EXPECT_NEAR(made->Find("Shade")->LocalPosition().x, 4, 0.01f);

    // Replaces the blend under way, so its callback a is dropped. Halfway, the result equals a
    // cubic curve from 0.5 to 0 whose two middle points are the old target 1: 0.5 / 8 + 3 / 8 + 3
    // / 8.
    model->StartBlendingFromNow(0, 1, Call('b'), true); // starts in the old direction and curves to the new target
    EXPECT_NEAR(Alpha(), 0.5f, 0.001f);
    Pass(0.5f);
    EXPECT_NEAR(Alpha(), 0.5f / 8 + 0.75f, 0.001f);
    Pass(0.6f);
    EXPECT_EQ(Alpha(), 0);

    model->StartBlending(0, 1, 0, Call('c'));
    // Index 2 lies past the two datas, yet d still runs without a frame passing, so a caller
    // waiting for it goes on.
    model->StartBlending(0, 2, 1, Call('d'));
    EXPECT_EQ(Alpha(), 0);
    EXPECT_EQ(calls, "bcd");
}

TEST_F(BlendingTest, ToggleReportsOnceAfterItsLastModelEnds) {
    toggle->SetValueWithBlending(true, Call('a'));
    Pass(0.5f);
    EXPECT_EQ(calls, "<") << "the model that ended at once isn't the last one";
    EXPECT_TRUE(toggle->IsToggling());
    toggle->Refresh();
    EXPECT_NEAR(Alpha(), 0.5f, 0.001f);
    Pass(0.6f);
    EXPECT_EQ(calls, "<>a");

    // The toggle is already on, so this call changes nothing. The switch then starts a toggle that
    // the last call cuts short, which leaves one pair of events for all three.
    toggle->SetIsOn(true);
    toggle->SwitchToggleValue();
    toggle->SetValueWithoutBlending(true);
    EXPECT_FALSE(toggle->IsToggling());
    EXPECT_EQ(Alpha(), 1);
    EXPECT_EQ(std::exchange(calls, ""), "<>a<>");

    toggle->mode = MyUIToggle::ToggleMode::Normal;
    toggle->SetValueWithBlending(false, Call('b'));
    EXPECT_EQ(Alpha(), 0);
    toggle->mode = MyUIToggle::ToggleMode::Blending;
    // With no models there is no last one to wait for, so c has to run at once.
    toggle->blendingModels.clear();
    toggle->SetValueWithBlending(true, Call('c'));
    EXPECT_EQ(calls, "<>b<>c");
}

TEST_F(BlendingTest, ABlenderTurnsAProgressIntoAColour) {
    const auto blender = Make(R"({"Kit2dSprite": {}, "MyUIColorBlender": {"from": "#000000", "to": "#ff0000"},
                                  "on": {"colorBlendingEvent": "SetColor"}})")->Get<MyUIColorBlender>();
    // A progress above 1 is limited: 1.5 gives the same full red as 1.
    for (const auto& [progress, amount] : {std::pair{0.25f, 0.25f}, {1.5f, 1.f}}) {
        blender->Blend(progress);
        EXPECT_EQ(blender->Object().Get<Kit2dSprite>()->Color(), (Color{amount, 0, 0, 1}));
    }
}
