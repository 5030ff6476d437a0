/*
 * Checks where layout components put their nodes and how large they make them. A case builds a
 * tree from JSON with Make, often lets a frame pass with Step(0), and compares At, a node's world
 * position in layout pixels rounded to a tenth, with expected numbers. The trees sit around the
 * origin with y pointing up, so a root 300 wide reaches from -150 to 150. Make replaces top, and
 * Node, The and At search the tree under top, so they see the tree made last. Where no Step comes
 * between a change and its check, the change must take effect at once.
 */
#include "engine/BoxCollider.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/layout/MyUILayout.h"
#include "ground/ui/framework/layout/MyUIVector3Blender.h"
#include "ground/ui/framework/layout/RectListeners.h"
#include "ground/ui/util/CommonUtilLayout.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/ground/ui/widgets/Stage.h"

using LayoutTest = Stage;

TEST_F(LayoutTest, RowsColumnsAndGridsPlaceTheirChildren) {
    // The position of b is its upper left corner, that of a its centre. In the first row 40 + 10 +
    // 60 = 110 pixels start at -55, so a is centred at -35 and b begins at -5. The inactive child
    // must take neither room nor a space. With a length of 200 the spare room goes between the
    // children, and b begins at 200 - 60 = 140.
    const struct {
        const char* arrangement;
        Vector2 a, b;
    } cases[] = {
        {R"("Row": {"space": 10})", {-35, 0}, {-5, 20}},
        {R"("Row": {"anchor": "TopLeft", "align": "Start", "length": 200})", {20, -10}, {140, 0}},
        {R"("Column": {"space": 10, "align": "End", "padding": [0, 5]})", {10, 25}, {-30, 5}},
        {R"("Grid": {"columns": 1, "space": [4, 4], "anchor": "TopCenter"})", {0, -20}, {-30, -44}},
    };
    for (const auto& each : cases) {
        Make(std::string("{") + each.arrangement + R"(, "children": {"a": {"Cell": {"size": [40, 20]}},
            "gone": {"active": false, "Cell": {"size": [9, 9]}},
            "b": {"Kit2dSlicedSprite": {"sprite": "panel", "size": [60, 40], "anchor": "UpperLeft"}}}})");
        Step(0);
        EXPECT_EQ(At("a"), each.a) << each.arrangement;
        EXPECT_EQ(At("b"), each.b) << each.arrangement;
    }
}

TEST_F(LayoutTest, RowFollowsItsTextsButNotAPressedButton) {
    Make(R"({"Row": {}, "children": {"text": {"Label": {"text": "1"}}, "go": )" +
         Button("Go", R"("Kit2dUITweenItem": {})") + "}}");
    Step(0);
    const Vector2 before = At("go");
    // The press lasts while the position is compared, so whatever the tween does to the button
    // must not make the row move it.
    Press(before);
    Wait(0.2);
    EXPECT_EQ(At("go"), before);
    Lift();
    The<CustomTextMesh>("text")->SetText("1,000,000");
    Step(0);
    // The row is centred, so the button moves by half of what the text gains in width.
    EXPECT_GT(At("go").x, before.x + 20);
}

TEST_F(LayoutTest, FlexibleNodesShareTheRemainingSpace) {
    // A node gets its share by weight, but at least its minimum: of 100, weights 1 and 3 give 25
    // and 75. A minimum of 40 lifts the first share and leaves 60. Minimums of 80 and 70 both hold
    // although they exceed the total, and a weight of 0 yields just the minimum.
    const struct {
        float weightA, minA, weightB, minB, a, b;
    } cases[] = {{1, 0, 3, 0, 25, 75}, {1, 40, 3, 0, 40, 60}, {1, 80, 1, 70, 80, 70}, {0, 10, 0, 0, 10, 0}};
    for (const auto& each : cases) {
        Make(R"({"RootRectTransform": {},
                 "children": {"a": {"AlignRectTransform": {}}, "b": {"AlignRectTransform": {}}}})");
        The<AlignRectTransform>("a")->SetProperty(AlignRectLengthType::Flexible, 0, each.weightA, each.minA);
        The<AlignRectTransform>("b")->SetProperty(AlignRectLengthType::Flexible, 0, each.weightB, each.minB);
        top->Get<RootRectTransform>()->SetDimmension(100, 10);
        EXPECT_FLOAT_EQ(The<IRectTransform>("a")->Size.x, each.a);
        EXPECT_FLOAT_EQ(The<IRectTransform>("b")->Size.x, each.b);
        // Nodes are lined up from the left edge at -50, even when they overflow: 80 and 70 put the
        // centre of b at -50 + 80 + 35 = 65.
        EXPECT_FLOAT_EQ(Node("b")->LocalPosition().x, -50 + each.a + each.b / 2);
    }
}

TEST_F(LayoutTest, TreeGrowsWithItsTextAndNotifiesListeners) {
    Make(R"({"RootRectTransform": {"width": 300, "height": 200, "alignDirection": "FromTop", "space": 10}, "children": {
        "talk": {"AlignRectTransform": {"lengthType": "Dependent", "alignDirection": "FromTop", "space": 4},
                 "children": {
            "back": {"Kit2dSlicedSprite": {"sprite": "panel"}, "RTSetDimmension": {"padding": [1, 1]}},
            "head": {"AlignRectTransform": {"length": 30}},
            "body": {"AlignRectTransform": {}, "children": {"text": {"Label": {"text": "Hello", "width": 10},
                     "RTSetTextMeshField": {}, "RTGetTextMeshLength": {"minLength": 50}}}}}},
        "rest": {"AlignRectTransform": {"lengthType": "Flexible"}, "children": {
            "inset": {"FixedRectTransform": {"padding": {"left": 20, "upper": 6}}, "children": {
                "area": {"BoxCollider": {}, "RTSetBoxColliderSize": {}},
                "picture": {"Kit2dSprite": {"sprite": "white", "size": [10, 10]},
                            "RTSetOverlappingScale": {"doFit": true, "fitDir": "TopLeft"}},
                "pin": {"RTSetPosition": {"anchor": "BottomRight", "offset": [-5, 5]}}}}}}}})");
    Step(0);
    Step(0);
    // The height of "talk" comes from its children: 30 + 4 + 50 = 84, the 50 being the minimum for
    // the short text. The back loses a pixel on each side. "rest" gets 200 - 84 - 10 = 106, and
    // the inset's padding leaves 280 x 100.
    EXPECT_EQ(Pixels(The<Kit2dSprite>("back")->Dimensions() / PixelsPerUnit), (Vector2{298, 82}));
    EXPECT_EQ(Pixels(The<BoxCollider>("area")->size.XY()), (Vector2{280, 100}));
    EXPECT_EQ(At("pin"), (Vector2{145, -95}));
    // The picture must cover the whole area, so the larger of 280 / 10 and 100 / 10 is its scale.
    // Centred at y = 40 and 280 high, it ends at the area's bottom, -100, and sticks out at the
    // top.
    EXPECT_FLOAT_EQ(The<Kit2dSprite>("picture")->Scale().y, 28);
    EXPECT_EQ(At("picture"), (Vector2{10, 40}));

    The<CustomTextMesh>("text")->SetText("one\ntwo\nthree\nfour\nfive");
    Step(0);
    // What the text gains beyond its minimum is taken from the flexible part. The bottom edge
    // stays where it was, and so does the pin.
    EXPECT_LT(Pixels(The<BoxCollider>("area")->size.XY()).y, 80);
    EXPECT_EQ(At("pin"), (Vector2{145, -95}));
}

TEST_F(LayoutTest, HiddenNodesAreArrangedWhenShown) {
    Make(R"({"RootRectTransform": {"width": 300, "height": 200}, "children": {
        "panel": {"active": false, "FixedRectTransform": {},
            "children": {"pin": {"RTSetPosition": {"anchor": "TopLeft"}}}},
        "mark": {"active": false, "RTSetPosition": {"anchor": "BottomRight"}}}})");
    Step(0);
    for (const char* each : {"panel", "mark"}) Node(each)->SetActive(true);
    // Nothing steps after the activation, so showing a node must arrange it and its children
    // immediately.
    EXPECT_EQ(At("pin"), (Vector2{-150, 100}));
    EXPECT_EQ(At("mark"), (Vector2{150, -100}));
}

TEST_F(LayoutTest, ARootFollowsTheScreen) {
    const auto camera = Kit2dCamera::OfUI();
    Make(R"({"RootRectTransform": {"rectSize": "OrvaneScreen"},
             "children": {"pin": {"RTSetPosition": {"anchor": 2}}}})");
    Step(0);
    Step(0);
    camera->OnScreenChange({0, 0, 2340, 1080}, {0, 0, 2340, 1080}, {});
    Step(0);
    // The screen is 480 layout pixels high, which makes it 480 * 2340 / 1080 = 1040 wide. The pin
    // sits at half of each.
    EXPECT_EQ(At("pin"), (Vector2{520, 240}));
}

TEST_F(LayoutTest, LineLayoutAlignsStretchesAndReportsErrors) {
    MyUILayout& line = *Make(R"({
        "MyUILayout": {"lineLength": 100, "layoutWidth": 20, "space": 10, "alignMode": "Middle"},
        "children": {"a": {"MyUIBounds": {"alignDirLength": 20, "perDirLength": 20, "anchorType": "TopLeft"}},
                     "b": {"MyUIBounds": {"alignDirLength": 30, "perDirLength": 10, "alignMode": "Left"}},
                     "c": {"active": false, "MyUIBounds": {"alignDirLengthType": "Flexible", "alignDirLength": 10}}}})")
                            ->Get<MyUILayout>();
    The<MyUIBounds>("a")->onBoundsSizeChanged.Add(nullptr, [&](Vector2) { Note("resized"); });
    line.Refresh();
    // The contents take 20 + 10 + 30 = 60 of 100, so the line starts at 20. The position of a is
    // its top left corner; b is centred at 20 + 20 + 10 + 15 = 65.
    EXPECT_EQ(At("a"), (Vector2{20, 10}));
    EXPECT_EQ(At("b"), (Vector2{65, -5}));
    Node("c")->SetActive(true);
    line.Refresh();
    // Now a starts at 0, and c fills what is left from 70 to 100.
    EXPECT_EQ(At("c").x, 85);
    EXPECT_EQ(Notes(), "resized");

    // Must be announced before the Refresh that reports it. The contents need 20 + 30 + 10 and two
    // spaces, 80 in all, and end at the pivot, so a starts at -80.
    ExpectError("레이아웃의 길이를 초과했습니다.");
    line.lineLength = 1;
    line.linePivot = MyUILayout::AlignLinePivot::End;
    line.Refresh();
    EXPECT_EQ(At("a").x, -80);
}

TEST_F(LayoutTest, BlendSetsALimitedPosition) {
    Make(R"({"MyUIVector3Blender": {"to": [100, 200, 0]}, "MyUIVector3Bounder": {"useYBounding": true, "maxY": 80},
             "on": {"vector3BlendingEvent": "Evaluate", "resurtEvent": "SetLocalPosition"}})");
    top->Get<MyUIVector3Blender>()->Blend(0.25f);
    EXPECT_EQ(At("Top"), (Vector2{25, 50}));
    // The factor is limited to 1, which gives (100, 200), and the bounder then cuts y to 80.
    top->Get<MyUIVector3Blender>()->Blend(1.5f);
    EXPECT_EQ(At("Top"), (Vector2{100, 80}));
}

TEST_F(LayoutTest, HelpersCentreShortenAndKeepTheScrollPosition) {
    Make(R"({"children": {"job": {"Kit2dSprite": {"sprite": "white", "size": [30, 30]}},
             "level": {"Label": {"text": "Lv. 7"}}, "name": {"Label": {"text": "가나다라마바사아"}}}})");
    const auto name = The<CustomTextMesh>("name");
    CommonUtil::SetAlignCenterFromJobLvName(The<Kit2dSprite>("job"), The<CustomTextMesh>("level"), name, 1);
    // The group is centred if its left end, the sprite's centre minus 2, mirrors its right end,
    // the name's centre plus half its width.
    EXPECT_NEAR(Node("job")->Position().x - 2, -(Node("name")->Position().x + name->GetTextMeshWidth() / 2), 1e-4);

    const float width = name->GetTextMeshWidth();
    CommonUtil::GetStringInTextMeshMaxBound(name, width + 1, "..");
    CommonUtil::GetStringInTextMeshMaxBound(name, width * 0.3f, "..");
    EXPECT_EQ(name->Text(), "가나다..");

    // Keeps the distance scrolled: 0.5 * (700 - 300) = 200, and 200 / (1100 - 300) = 0.25. When
    // the content just fills the area there is no range to divide by, and the result is 0.
    EXPECT_EQ(CommonUtil::GetContentLengthVisibleAreaLengthChange(700, 1100, 300, 300, 0.5f), 0.25f);
    EXPECT_EQ(CommonUtil::GetContentLengthVisibleAreaLengthChange(700, 300, 300, 300, 0.5f), 0);
}
