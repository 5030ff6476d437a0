/*
 * Checks small building blocks of windows: a background that follows the screen, a paper that
 * grows line by line, lookup of parts by name and type, and the life of a presenter. Make hangs
 * objects built from JSON under the manager's root. The presenter test creates its own object and
 * follows the order of calls through a log that outlives the view.
 */
#include "engine/BoxCollider.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/windows/OrvaneUIBaseView.h"
#include "ground/ui/framework/windows/Presenter.h"
#include "tests/support/ground/Player.h"

namespace {

class HelpersTest : public Playing<SampleWorld> {
protected:
    static Ref<SceneObject> Make(const char* text) {
        return Instantiate(Ref(BuildTemplate(Json::Parse(text), "Sample")), OrvaneUIManager::Instance()->uiRoot);
    }
};

TEST_F(HelpersTest, BlindFollowsTheScreenAndAppliesItsHeightFactorOnce) {
    const auto blind = Make(R"({"like": "Kit/Blind", "ExpandDimensionToScreenScaleFactor": {"heightScaleFactor": 2}})");
    UseScreen(1280, 720);
    // A second screen size would show a factor that piles up. 1440 x 720 scales to 960 x 480, and
    // the doubled height is 960 too, so both sides give 128 after the division.
    UseScreen(1440, 720);
    const Vector3 size = blind->Get<BoxCollider>()->size;
    EXPECT_NEAR(size.x, 960 / 7.5, 0.2);
    EXPECT_NEAR(size.y, 960 / 7.5, 0.2);
    EXPECT_NEAR(blind->Get<Kit2dSprite>()->GetBounds().Size().y, size.y, 0.01);
}

TEST_F(HelpersTest, PaperGrowsWithItsLines) {
    using enum OrvaneUIControl::E_DRAW_Y_POSITION;
    const auto top = Make(R"({"OrvaneUIControl": {}, "Kit2dSlicedSprite": {"sprite": "panel", "size": [90, 10]},
                              "children": {"a": {}, "b": {}, "c": {}, "panel": {}}})");
    const auto window = top->Get<OrvaneUIControl>();
    window->StartDynamicDraw();
    window->DrawLineY(top->Find("a"), 30, 7.5f, false, false, TOP);
    window->DrawLineY(top->Find("b"), 4, 7.5f, true, false, CENTER);
    // A line without an object still takes part in the layout, but there is nothing to place.
    window->DrawLineY(nullptr, 15, 0, false, true, TOP);
    window->DrawLineY(top->Find("c"), 15, 0, false, false, BOTTOM);
    window->EndDynamicDraw(*top->Get<Kit2dSlicedSprite>(), *top->Find("panel"), 15);
    // Positions are in units of 7.5: c ends at 14 units, or 105, and the closing 15 makes the
    // paper 120 high. The panel sits at half of that, 8 units.
    for (const auto& [name, y] : {std::pair("a", 0), {"b", -8}, {"c", -14}, {"panel", 8}})
        EXPECT_NEAR(top->Find(name)->LocalPosition().y, y, 1e-4) << name;
    EXPECT_EQ(top->Get<Kit2dSprite>()->Dimensions(), Vector2(90, 120));
}

TEST_F(HelpersTest, ViewReturnsItsPartsByNameAndType) {
    // Keys and values pair up by index: "box" leads to "a", while "odd" has no value at its place
    // and throws.
    const auto view = Make(R"({"OrvaneUIBaseView": {"uiContainer": {"keyList": ["box", "odd"], "valueList": ["a"]}},
                               "children": {"a": {"BoxCollider": {}}}})")->Get<OrvaneUIBaseView>();
    EXPECT_TRUE(view->Get<BoxCollider>("box"));
    EXPECT_THROW(view->Get<Kit2dSprite>("box"), TypeError);
    EXPECT_THROW(view->Get<BoxCollider>("odd"), KeyError);
}

struct NotingPresenter : Presenter {
    std::string log;
    void AddEvent() override { log += "add "; }
    void RemoveEvent() override { log += "remove"; }
    void Initialize() override { log += "init "; }
};
struct NotingView : View<NotingPresenter> {
    void Repaint() override { presenter->log += "paint "; }
};

TEST_F(HelpersTest, ViewStartsAndEndsItsPresenter) {
    const auto presenter = std::make_shared<NotingPresenter>();
    const auto object = SceneObject::Create("view");
    // Init alone calls nothing on the presenter; its events begin with a frame.
    object->Add<NotingView>()->Init(presenter);
    EXPECT_EQ(presenter->log, "");
    Frame();
    presenter->Hide();
    EXPECT_FALSE(object->ActiveSelf());
    DestroyNow(object);
    // The test still owns the presenter after the view is gone, and a repaint then must do
    // nothing.
    presenter->Repaint();
    EXPECT_EQ(presenter->log, "add init paint remove");
}

} // namespace
