/*
 * Checks the scrolling widgets with simulated touches: Kit2dUIScrollableArea with children or rows
 * added by code, WrapContent, which reuses a few rows for long data, and RTScrollableArea, which
 * shows slots made from templates. A test builds a list, drags, flicks or changes its content, and
 * compares the position, the value from 0 to 1, the visible texts or the recorded events.
 * Scrolling on moves the content up, so an upward drag raises the position. Content pulled past an
 * end springs back, which is why a Wait comes before a final position is read.
 */
#include "ground/ui/framework/layout/RTScrollableArea.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/lists/WrapContent.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "tests/ground/ui/widgets/Stage.h"

#include <numeric>

class ScrollingTest : public Stage {
protected:
    /// Creates a list with rows of 40 pixels and a visible height of 200.
    Kit2dUIScrollableArea& List(int rows) {
        std::string children;
        for (int i = 0; i < rows; i++)
            children += (i ? ", \"r" : "\"r") + std::to_string(i) + "\": " + Button("Row " + std::to_string(i));
        // The Column is added just for lists that start with rows. Tests with an empty list place
        // rows through AddScrollItem, and a Column would arrange them a second time.
        Make(R"({"Kit2dSlicedSprite": {"sprite": "well", "size": [160, 200]},
            "Kit2dUIScrollableArea": {"size": [160, 200]}, "children": {
            "scrollBar": {"at": [72, 0, -1], "Kit2dUIScrollbar": {"scrollBarLength": 190},
                          "Kit2dUIItem": {}, "BoxCollider": {"size": [16, 190, 0]}, "children": {
                "thumb": {"Kit2dSlicedSprite": {"sprite": "scroll_thumb", "size": [6, 40]}}}},
            "m_trReverseContainer": {"children": {"contentContainer": {"at": [0, 0, -1], )" +
             std::string(rows ? R"("Column": {}, )" : "") + R"("children": {)" + children + "}}}}}}");
        Step(0);
        return *top->Get<Kit2dUIScrollableArea>();
    }
    // Grows as the list scrolls on and is negative while the content is pulled below its start.
    float Scrolled() { return Pixels(Node("contentContainer")->LocalPosition().XY()).y; }
    // The node starts under top, so Node can find it by name before and after a list takes it
    // over.
    Ref<SceneObject> Row(const char* name) { return SceneObject::Create(name, top); }
};

TEST_F(ScrollingTest, SwipeScrollsAndCancelsTheClick) {
    Kit2dUIScrollableArea& list = List(20);
    EXPECT_EQ(At("r0"), (Vector2{0, 80}));
    EXPECT_THAT(WhyNot("Row 9"), testing::EndsWith("is scrolled out of view"));
    Listen("r3");
    // Moving the finger turns the press into a swipe: the row still gets down, up and release, but
    // no click. The tap afterwards does click, so the swipe leaves nothing blocked.
    Drag("Row 3", {0, 100});
    EXPECT_EQ(Scrolled(), 100);
    EXPECT_EQ(Notes(), "r3 down, r3 up, r3 release");
    Tap("Row 3");
    EXPECT_EQ(Notes(), "r3 down, r3 up, r3 click, r3 release");
    Picture("scroll_area");

    TurnWheel("Top", -1);
    EXPECT_EQ(Scrolled(), 148);
    Flick("Top", {0, 90});
    Wait(3);
    // The finger alone would bring it to 148 + 90 = 238; the rest is momentum.
    EXPECT_GT(Scrolled(), 300);
    Drag("Top", {0, -900});
    EXPECT_LT(Scrolled(), 0);
    Wait(1);
    EXPECT_EQ(Scrolled(), 0);
    EXPECT_EQ(list.Value(), 0);

    // The drag starts in the middle of the 190 pixel bar and ends 5 pixels short of its lower end,
    // which must already mean the last position.
    Drag("scrollBar", {0, -90});
    EXPECT_EQ(list.Value(), 1);
}

TEST_F(ScrollingTest, LengthChangeKeepsThePositionAndEndsTheSwipeByDefault) {
    Kit2dUIScrollableArea& list = List(20);
    for (const bool goesOn : {false, true}) {
        list.SetValue(0);
        list.ignoreForcedTouchRelease = goesOn;
        Press({0, 0});
        Move({0, 50});
        // Hiding a row in mid-swipe changes the content's length. By default that ends the swipe,
        // so the next move has no effect and the position stays at 50. The second round needs
        // another row, as r19 is hidden already.
        Node(goesOn ? "r18" : "r19")->SetActive(false);
        Step(0);
        Move({0, 80});
        EXPECT_EQ(Scrolled(), goesOn ? 80 : 50);
        Wait(1);
        Lift();
    }
    list.OnScroll.Add(nullptr, [&](auto) { Note("scrolled"); });
    // Limited to 1, so the next call changes nothing and must not signal again.
    list.SetValue(1.5f);
    list.SetValue(1);
    EXPECT_EQ(Notes(), "scrolled");
    // With nothing left to scroll the position falls back to 0 and the bar disappears.
    list.SetContentLength(list.VisibleAreaLength());
    EXPECT_EQ(list.Percent(), 0);
    EXPECT_FALSE(Node("scrollBar")->ActiveSelf());
}

TEST_F(ScrollingTest, PlacesRowsCellsAndChatLines) {
    Kit2dUIScrollableArea& list = List(0);
    list.Init();
    for (const char* name : {"a", "b", "c"}) list.AddScrollItem(Row(name), Axes::YAxis, 10, 2);
    // Each row takes its length of 10 and a space of 2. Removing the middle one moves c up to -12
    // and leaves 24.
    EXPECT_EQ(list.ContentLength(), 36);
    list.RemoveScrollItem(Node("b"));
    EXPECT_NEAR(Node("c")->LocalPosition().y, -12, 1e-4);
    EXPECT_EQ(list.ContentLength(), 24);

    const auto fillGrid = [&] {
        list.Init();
        // Cells of 5 x 10 stand in 3 columns, 1 apart across and 2 apart down. Index 4 is the
        // second cell of the second line, at (1 * 6, -1 * 12), and 13 cells need 5 lines of 12,
        // that is 60.
        for (int i = 0; i < 13; i++) list.AddScrollItem(Row(i == 4 ? "cell" : ""), Axes::YAxis, {5, 10}, i, 2, 3, 1);
    };
    fillGrid();
    EXPECT_EQ(Node("cell")->LocalPosition(), (Vector3{6, -12, 0}));
    EXPECT_EQ(list.ContentLength(), 60);
    list.SetValue(0.5f);
    // The refill starts with Init, which empties the list, so the value must be restored after it.
    Kit2dUIScrollableArea::KeepScrollBarAfterRefresh(&list, fillGrid);
    EXPECT_FLOAT_EQ(list.Value(), 0.5f);

    list.Init();
    for (const char* name : {"old", "", "", "new"}) list.AddScrollItem_Chat(Row(name), Axes::YAxis, 10, 0);
    // Chat lines put the newest at the bottom, three lines of 10 below the oldest.
    EXPECT_NEAR(Node("old")->Position().y - Node("new")->Position().y, 30, 1e-3);
}

struct NumberRow : Component, IWrapContentChild<int> {
    // Shared by all rows and kept between tests, so it must be reset before counting.
    static inline int fills;
    void SetData(const int& n) override {
        fills++;
        Object().GetInChildren<CustomTextMesh>()->SetText("#" + TextOf(n));
    }
};

TEST_F(ScrollingTest, RecyclingListUpdatesOnlyRowsThatScrollIn) {
    Make(R"({"Kit2dUIScrollableArea": {"size": [260, 140]}, "WrapContent": {"distance": [130, 40], "columnLimit": 2},
             "children": {"contentContainer": {"children": {"row": )" +
         Button("") + "}}}}");
    const auto rows = top->Get<WrapContent>()->ToHelper<NumberRow, int>([&] { Note("end"); });
    std::vector<int> numbers(10000);
    std::iota(numbers.begin(), numbers.end(), 0);
    rows->SetData(numbers, true);
    // Two columns of 130 are centred at -65 and 65, and the first line of 40 lies just below the
    // upper edge at 70.
    EXPECT_EQ(At("01"), (Vector2{65, 50}));
    NumberRow::fills = 0;
    Drag("Top", {0, 45});
    // 45 pixels move one line of 40 out of view, so just its two rows are filled again.
    EXPECT_EQ(NumberRow::fills, 2);
    top->Get<Kit2dUIScrollableArea>()->SetValue(1);
    EXPECT_TRUE(Sees("#9999"));
    // 140 pixels can touch at most 5 lines of 40, so 2 * 5 rows serve all 10000 numbers.
    EXPECT_EQ(rows->GetCompList().size(), 10u);
    // Jumping to the end by code must not ask for more data; pulling past the end by hand does.
    EXPECT_EQ(Notes(), "");
    Drag("Top", {0, 45});
    EXPECT_EQ(Notes(), "end");
    rows->SetData({7, 8, 9}, false);
    EXPECT_THAT(Shown(), testing::ElementsAre("#7", "#8", "#9"));
    Drag("Top", {0, 45});
    EXPECT_EQ(Notes(), "end")
        << "a first page that doesn't fill the list can't be scrolled, but more must still be requested";
}

TEST_F(ScrollingTest, RecyclingListHasOtherColumnsInPortraitMode) {
    Make(R"({"Kit2dUIScrollableArea": {"size": [260, 140]}, "UprightSize": {"size": [130, 280]},
             "WrapContent": {"distance": [130, 40], "columnLimit": 2, "uprightDistance": [130, 60]},
             "children": {"contentContainer": {"children": {"row": )" +
         Button("") + "}}}}");
    const auto rows = top->Get<WrapContent>()->ToHelper<NumberRow, int>();
    rows->SetData({0, 1, 2, 3, 4, 5, 6, 7, 8}, true);
    EXPECT_EQ(At("01"), (Vector2{65, 50}));
    Kit2dCamera::OfUI()->OnScreenChange({0, 0, 720, 1280}, {0, 0, 720, 1280}, ScreenWrapper::ScreenMode::Portrait);
    for (int i = 0; i < 3; i++) Step(0);
    // Upright there is one column with 60 pixels per line, and 280 / 60 shows parts of 5 lines.
    // Back in landscape, 140 / 40 shows 4 lines of two.
    EXPECT_THAT(Shown(), testing::ElementsAre("#0", "#1", "#2", "#3", "#4"));
    EXPECT_NEAR(PlaceOf("#1").y, 50, 1); // below the first
    Kit2dCamera::OfUI()->OnScreenChange({0, 0, 1280, 720}, {0, 0, 1280, 720}, ScreenWrapper::ScreenMode::Landscape);
    for (int i = 0; i < 3; i++) Step(0);
    EXPECT_THAT(Shown(), testing::SizeIs(8));
}

struct LineView : RTScrollableAreaSlot {
    void OnShow(int index, const std::shared_ptr<ISlotData>&) override {
        Object().GetInChildren<CustomTextMesh>()->SetText("Line " + TextOf(index) + ".");
    }
};
COMPONENT(LineView);
// SlotType links the data to the view that shows it, and so to the template registered for that
// view.
struct LineData : ISlotData {
    std::type_index SlotType() const override { return typeid(LineView); }
};

TEST_F(ScrollingTest, SlotAreaFollowsItsEndAndSpringsBack) {
    Make(R"({"RootRectTransform": {"width": 200, "height": 200}, "children": {
        "area": {"RTScrollableArea": {"defaultRangePos": "Last"}},
        "line": )" +
         Button("", R"("active": false, "LineView": {}, "RTScrollableAreaUIItem": {})") + "}}");
    RTScrollableArea& area = *The<RTScrollableArea>("area");
    int views = 0;
    area.Init([&](auto, Ref<RTScrollableAreaSlot> view) {
        // Runs once for each view created, not for each line shown, so a reused view keeps a
        // single click listener.
        views++;
        view->Object().Get<RTScrollableAreaUIItem>()->onClick.Add(nullptr, [&] { Note("click"); });
    });
    area.AddSlotTemplate(The<LineView>("line"));
    const auto add = [&] { return area.Add(std::make_shared<LineData>(), 5); };
    const auto first = add();
    Step(0);
    // The first line rests on the lower edge at -100. Its length of 5 units is 37.5 pixels, so its
    // centre is 18.75 higher.
    EXPECT_NEAR(area.GetSlot(first)->Object().Position().y * PixelsPerUnit, -100 + 18.75, 0.01);

    for (int i = 1; i < 50; i++) {
        add();
        Step(0);
    }
    EXPECT_TRUE(Sees("Line 49."));
    EXPECT_FALSE(area.IsShowing(first));
    // 200 / 37.5 is about 5.3 lines, which can touch at most 7 at once, so scrolled-out views must
    // be reused for the 50 lines.
    EXPECT_LE(views, 7);
    Tap("Line 48.");
    Drag("Line 48.", {0, 15});
    EXPECT_EQ(Notes(), "click");
    // The drag pulled the content past its end. Once it has sprung back the area is at the end
    // again and must follow the next line.
    Wait(0.6);
    add();
    EXPECT_TRUE(Sees("Line 50."));
    const auto resize = [&](float height) {
        top->Get<RootRectTransform>()->SetDimmension(200 / PixelsPerUnit, height / PixelsPerUnit);
        Wait(0.1);
    };
    for (const float height : {120.f, 200.f}) {
        resize(height);
        EXPECT_TRUE(Sees("Line 50.")) << "at a height of " << height;
    }

    Drag("Line 47.", {0, -300});
    Wait(0.2);
    const auto before = Shown();
    add();
    // Away from the end, a new line must not move what is being read.
    EXPECT_EQ(Shown(), before);
    // An index below 0 counts as 0, and the lines after it move on by one.
    EXPECT_EQ(area.Insert(-2, std::make_shared<LineData>(), 5)->ScrollIndex(), 0);
    EXPECT_EQ(first->ScrollIndex(), 1);
    Flick("area", {0, 400});
    Wait(3);
    EXPECT_EQ(area.Value(), 1);
    area.Clear();
    EXPECT_THAT(Shown(), testing::IsEmpty());

    // After Clear the numbering starts at 0 again. Five lines take 5 * 37.5 = 187.5 pixels.
    for (int i = 0; i < 5; i++) add();
    for (const float height : {120.f, 200.f, 80.f}) { // all lines fit only into the second
        resize(height);
        EXPECT_TRUE(Sees("Line 4.")) << "at a height of " << height;
    }
}

TEST_F(ScrollingTest, RowScrollsHorizontally) {
    Make(R"({"Kit2dUIScrollableArea": {"size": [200, 50], "scrollAxes": "XAxis"}, "children": {
        "contentContainer": {"at": [0, 0, -1], "Row": {}, "children": {
            "a": )" +
         Button("A") + R"(, "b": )" + Button("B") + R"(, "c": )" + Button("C") + "}}}}");
    Step(0);
    // Three buttons of 120 overflow the 200 pixels, so the row starts at the left edge: -100 + 60
    // = -40. At the other end c mirrors this.
    EXPECT_EQ(At("a"), (Vector2{-40, 0}));
    Drag("A", {-300, 0});
    Wait(1);
    EXPECT_EQ(At("c"), (Vector2{40, 0}));
}

TEST_F(ScrollingTest, ReversedRowsShiftTheirContainerAndChatLinesCanMove) {
    // The second List replaces top, so Row and Node work on the tree of "to".
    Kit2dUIScrollableArea &from = List(0), &to = List(0);
    to.Init();
    for (const char* name : {"", "", "third"}) to.AddScrollItem(Row(name), Axes::YAxis, 10, 0, true);
    // Reversed rows stack upwards, 10 each, and the container is shifted so that the 30 units of
    // content fit the visible length.
    EXPECT_NEAR(Node("third")->LocalPosition().y, 20, 1e-4);
    EXPECT_FLOAT_EQ(to.m_trReverseContainer->LocalPosition().y, to.VisibleAreaLength() - 30);

    from.Init();
    from.AddScrollItem_Chat(Row("line"), Axes::YAxis, 4, 1);
    from.CarryTo(to);
    EXPECT_EQ(Node("line")->Parent(), to.contentContainer);
    // The carried line brings its length of 4 and its space of 1 along, and the source must be
    // left empty.
    EXPECT_EQ(to.ContentLength(), 5);
    EXPECT_EQ(from.ContentLength(), 0);
}
