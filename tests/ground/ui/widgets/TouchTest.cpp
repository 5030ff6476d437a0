/*
 * Drives touches, double taps and screen changes through the 2D toolkit and compares what its
 * items and cameras report. Listen attaches handlers that log an item's events, and Notes returns
 * what was logged since its last call, so an expectation covers just the steps since the one
 * before it. Touch positions use the same coordinates as the "at" values of the scene text, while
 * Step and Wait move the time on. The last three tests feed screen sizes to a camera instead of
 * touches.
 */
#include "engine/BoxCollider.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUITweenItem.h"
#include "tests/ground/ui/widgets/Stage.h"

class TouchTest : public Stage {
protected:
    TouchTest() {
        Make(R"({"children": {"a": )" + Button("A", R"("at": [-200, 0, 0])") + R"(, "b": )" +
             Button("B", R"("at": [200, 0, 0], "Kit2dUITweenItem": {})") + "}}");
        Step(0);
    }
    Kit2dUIManager& input = *Kit2dUIManager::Instance();
};

TEST_F(TouchTest, PressClicksUnlessTheFingerMovesAway) {
    Listen("a");
    Tap("A");
    EXPECT_EQ(Notes(), "a down, a up, a click, a release");
    // A click made by code reports the same four events as a tap.
    The<Kit2dUIItem>("a")->SimulateClick();
    EXPECT_EQ(Notes(), "a down, a up, a click, a release");

    Press({-200, 0});
    // Leaving the button spoils the click for good: the finger is back at -200 when it lifts, yet
    // just up and release follow.
    Move({0, 0});
    Move({-200, 0});
    Lift();
    EXPECT_EQ(Notes(), "a down, a up, a release");
}

TEST_F(TouchTest, EachFingerPressesItsOwnItem) {
    Listen("a");
    Listen("b");
    Press({-200, 0}, 1);
    Press({200, 0}, 2);
    // Finger 3 lands on a while finger 1 holds it, so neither its press nor its lift is reported
    // and a stays pressed.
    Press({-210, 0}, 3);
    Lift(3);
    Lift(2);
    EXPECT_EQ(Notes(), "a down, b down, b up, b click, b release");
    EXPECT_TRUE(The<Kit2dUIItem>("a")->IsPressed());

    // Finger 1 is still down here. With multi-touch off, a press by another finger is ignored even
    // over a free button.
    input.SetUseMultiTouch(false);
    Press({200, 0}, 2);
    Lift(2);
    EXPECT_EQ(Notes(), "");
}

TEST_F(TouchTest, NearestColliderGetsTheTouchAndNotifiesItsParents) {
    // The smaller z is nearer: near at -2 covers far at -1, and shield at -3 covers far around x =
    // 100. The shield has a collider but no item.
    Make(R"({"Kit2dUIItem": {"registerPressFromChildren": true}, "children": {
        "near": {"at": [0, 0, -2], )" +
         Touchable(40, 40) + R"(}, "far": {"at": [0, 0, -1], )" + Touchable(400, 40) +
         R"(}, "shield": {"at": [100, 0, -3], "BoxCollider": {"size": [40, 40, 0]}}}})");
    Listen("Top");
    Listen("near");
    Listen("far");
    TapAt({0, 0});
    EXPECT_EQ(Notes(), "near down, Top down, near up, near click, near release, Top up, Top click, Top release");
    TapAt({100, 0});
    EXPECT_EQ(Notes(), "Top down, Top up, Top click, Top release")
        << "a list can also be dragged by a part that isn't a button";
    const auto top = The<Kit2dUIItem>("Top");
    // Without the flag Top no longer hears the shield, and far stays silent too, because the
    // shield stops the touch even when no item takes it.
    top->registerPressFromChildren = false;
    TapAt({100, 0});
    EXPECT_EQ(Notes(), "");
    top->registerPressFromChildren = true;

    Press({0, 0});
    // Top was pressed through near and must still get its release when near vanishes in mid-press.
    DestroyNow(Node("near"));
    Lift();
    EXPECT_THAT(Notes(), testing::EndsWith("Top release"));
}

TEST_F(TouchTest, DoubleTapDoesntHitTheButtonBehindAClosedOne) {
    Make(R"({"Kit2dUIItem": {}, "children": {
        "opener": {"at": [0, 0, -2], )" +
         Touchable(40, 40) + R"(},
        "below": {"at": [0, 0, -1], )" +
         Touchable(200, 40) + R"(},
        "key": {"at": [110, 0, -2], )" +
         Touchable(20, 40) + "}}}");
    for (const char* each : {"opener", "below", "key"}) Listen(each);
    // Returns the first word of the log, so "opener down, ..." gives "opener". For an empty log
    // find returns npos and substr gives an empty string.
    const auto tap = [this](float x) {
        TapAt({x, 0});
        const std::string heard = Notes();
        return heard.substr(0, heard.find(' '));
    };
    // The opener hides itself when clicked, which uncovers below at the same spot for the next
    // tap.
    The<Kit2dUIItem>("opener")->OnClick.Add(nullptr, [this] { Node("opener")->SetActive(false); });
    EXPECT_EQ(tap(0), "opener");
    EXPECT_EQ(tap(5), "") << "the second half of a double tap doesn't reach the button below";
    Wait(0.3);
    EXPECT_EQ(tap(0), "below");

    // below ends at x = 100, where key begins. 98 and 102 are thus nearer to each other than the 0
    // and 5 above, but hit different buttons.
    EXPECT_EQ(tap(98), "below");
    EXPECT_EQ(tap(102), "key") << "the key was already visible before the first tap";
    EXPECT_EQ(tap(98), "below");

    // The copy takes over the old name, and the original goes before Listen looks that name up, so
    // the handlers land on the copy.
    const auto again = Instantiate(Node("below"), top);
    again->name = "below";
    DestroyNow(Node("below"));
    Listen("below");
    EXPECT_EQ(tap(98), "below") << "a list that was just recreated gets the tap";
}

TEST_F(TouchTest, EverySecondQuickTapCountsAsTheEndOfADoubleTap) {
    const auto listen = [this](const std::string& name) {
        // The name is captured by value because the handler runs long after the string passed to
        // listen is gone.
        The<Kit2dUIItem>(name)->OnClick.Add(nullptr,
                                            [=, this] { Note(name + (DoubleTap::IsSecondHalf() ? " half" : "")); });
    };
    listen("a");
    listen("b");
    // A second half uses up its pair: the third tap, 0.2 seconds after the second, counts as a
    // first one again.
    for (int i = 0; i < 4; i++) {
        Tap("A");
        Wait(0.2);
    }
    EXPECT_EQ(Notes(), "a, a half, a, a half");
    Wait(0.3);

    Tap("A");
    input.SetInputEnabled(false); // as while waiting for a reply
    // The time spent with input off still counts, so the next tap comes too late to be a second
    // half.
    Wait(0.3);
    input.SetInputEnabled(true);
    Tap("A");
    EXPECT_EQ(Notes(), "a, a");

    The<Kit2dUIItem>("a")->OnClick.Add(nullptr, [this] { The<Kit2dUIItem>("b")->SimulateClick(); });
    Tap("A");
    EXPECT_EQ(Notes(), "a half, b") << "b was clicked by code, not tapped twice";
}

TEST_F(TouchTest, BlockedInputHoldsAPressAndEndsItWithoutAClick) {
    Listen("a");
    Press({-200, 0});
    input.SetInputEnabled(false);
    // The lift is held back while input is blocked, and the new tap is lost. Once input is forced
    // on, the next frame ends the old press without a click.
    Lift();
    TapAt({-200, 0});
    EXPECT_EQ(Notes(), "a down");
    input.SetInputForcedUse(true);
    Step(0);
    EXPECT_EQ(Notes(), "a up, a release");
    // Forced use merely overrides the block, so the earlier SetInputEnabled(false) applies again
    // afterwards.
    input.SetInputForcedUse(false);
    EXPECT_FALSE(input.InputFinalEnabled());
}

TEST_F(TouchTest, HandlerCanBlockInputAndDestroyItsButton) {
    int began = 0;
    input.OnTouchBegan.Add(nullptr, [&](float, float) { began++; });
    Listen("a");
    // Blocking and freeing input inside the handler must not turn the finger that is still down
    // into a new touch, hence a single began.
    The<Kit2dUIItem>("a")->OnDown.Add(nullptr, [&] {
        input.SetInputEnabled(false);
        input.SetInputEnabled(true);
    });
    The<Kit2dUIItem>("a")->OnClick.Add(nullptr, [&] { DestroyNow(top); });
    Tap("A");
    EXPECT_EQ(Notes(), "a down, a up, a click");
    EXPECT_EQ(began, 1);
}

TEST_F(TouchTest, DownHandlerTurnsOffTheClickSound) {
    Kit2dUIItem& item = *The<Kit2dUIItem>("b");
    EXPECT_TRUE(item.HasClickSound());
    item.ChangeSound(E_SOUND_PLAY_CONDITION::UI_SOUND_START_ID);
    EXPECT_FALSE(item.HasClickSound());
    // A click sound is set again so that the last check depends on the down handler and not on
    // UI_SOUND_START_ID.
    item.ChangeSound(E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL1);
    item.OnDown.Add(nullptr, [] {});
    EXPECT_FALSE(item.HasClickSound());
}

TEST_F(TouchTest, PressedButtonShrinksButNotItsTouchArea) {
    const Vector3 rest = The<BoxCollider>("b")->size;
    Listen("b");
    // The finger is 58 to the right of b's centre and lifts there while the button is drawn at 0.9
    // of its size; the click must still arrive.
    Press({258, 0});
    Wait(0.3);
    EXPECT_FLOAT_EQ(Node("b")->LocalScale().x, 0.9f);
    Lift();
    Wait(0.3);
    EXPECT_EQ(Notes(), "b down, b up, b click, b release");
    EXPECT_EQ(Node("b")->LocalScale(), (Vector3{1, 1, 1}));
    EXPECT_EQ(The<BoxCollider>("b")->size, rest);

    The<Kit2dUITweenItem>("b")->canButtonBeHeldDown = false;
    Press({200, 0});
    Wait(0.6);
    EXPECT_EQ(Node("b")->LocalScale().x, 1);
}

using ScreenCameraTest = Stage;
using Mode = Kit2dCamera::ScreenMode;

TEST_F(ScreenCameraTest, TheSafeAreaAlwaysHoldsTheNativeSize) {
    Kit2dCamera& camera = *top->Get<Kit2dCamera>();
    // The scale is the larger of 854 / safe width and 480 / safe height. In the second case the
    // left inset of 80 counts on both sides, leaving 1760: 854 / 1760 = 0.485, so 1920 x 1080
    // becomes 931.6 x 524.
    const struct {
        Rect screen, safe;
        int mode;
        Vector2 whole, uiSafe;
    } cases[] = {
        {{0, 0, 2340, 1080}, {0, 0, 2340, 1080}, 0, {1040, 480}, {1040, 480}},
        {{0, 0, 1920, 1080}, {80, 0, 1840, 1080}, 0, {931.6f, 524}, {854, 524}}, // the larger inset on both sides
        {{0, 0, 1080, 2160}, {0, 0, 1080, 2160}, 1, {854, 1708}, {854, 1708}},
        {{0, 0, 1080, 2160}, {0, 0, 1080, 2160}, 2, {854, 1708}, {854, 480}},
    };
    for (const auto& each : cases) {
        camera.OnScreenChange(each.screen, each.safe, Mode{each.mode});
        camera.UpdateCameraMatrix();
        const Rect whole = camera.ScreenExtents(), safe = camera.UISafeAreaExtents();
        EXPECT_EQ(Pixels({whole.width, whole.height}), each.whole);
        EXPECT_EQ(Pixels({safe.width, safe.height}), each.uiSafe);
        EXPECT_EQ(camera.CurAppliedScreenMode(), Mode{each.mode});
    }
}

TEST_F(ScreenCameraTest, ListenersAreNotifiedOfEachChangeOnceUnlessRemoved) {
    Kit2dCamera& camera = *top->Get<Kit2dCamera>();
    int second = 0;
    // The id is captured by reference, since it is known only after the second Add. Removing that
    // listener during the event must keep it from being called in the same round.
    camera.OnScreenExtentsChange.Add(nullptr, [&](auto...) {
        Note("first");
        camera.OnScreenExtentsChange.Remove(second);
    });
    second = camera.OnScreenExtentsChange.Add(nullptr, [&](auto...) { Note("second"); });
    for (int i = 0; i < 2; i++) {
        camera.OnScreenChange({0, 0, 900, 300}, {0, 0, 900, 300}, Mode{});
        Step(0);
    }
    EXPECT_EQ(Notes(), "first");
}

TEST_F(ScreenCameraTest, FoldedFieldMovesToItsAreaSlightlyLater) {
    Kit2dCamera& field = *Make(R"({"Camera": {}, "Kit2dCamera": {}})")->Get<Kit2dCamera>();
    Step(0);
    Step(0);
    field.OnScreenChange({0, 0, 1080, 2340}, {0, 0, 1080, 2340}, Mode{2});
    Step(0.05);
    EXPECT_EQ(field.ScreenCamera()->viewport.y, 0);
    Step(0.06);
    // 1080 pixels show 854 units, so a height of 480 takes 607 of the 2340 pixels, or 0.2594. The
    // area lies at the top, which puts its lower edge at 1 - 0.2594 = 0.7406.
    EXPECT_NEAR(field.ScreenCamera()->viewport.y, 0.7406, 1e-4);
    EXPECT_NEAR(field.ScreenExtents().width * PixelsPerUnit, 854, 0.01);
}
