// Small components that follow a layout, the screen or the edition.
#include "engine/BoxCollider.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/helpers/AlphaValueScaler.h"
#include "ground/ui/framework/helpers/CustomArea.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/layout/MyUILayout.h"
#include "ground/ui/framework/layout/MyUIVector3Blender.h"
#include "ground/ui/framework/layout/RectListeners.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/windows/OrvaneUIWidget.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollbar.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"
#include "tests/ground/ui/widgets/Stage.h"
#include "tests/support/ground/Edition.h"

namespace {

using FollowersTest = Stage;

TEST_F(FollowersTest, LengthsScalesAndTextsChangeWhenTheScreenTurns) {
    Make(R"({"RootRectTransform": {"rectSize": "OrvaneScreen", "alignDirection": "FromTop"}, "children": {
        "bar": {"AlignRectTransform": {}, "RTPreSetModeAlignLength": {"landLength": 40, "portLength": 90},
                "children": {
            "icon": {"AlignRectTransform": {}, "RTPreSetAlignRectSquare": {}},
            "mark": {"RTSetLocalScale": {"portLocalScale": [2, 2, 1]}},
            "name": {"Label": {"text": "Isa"}, "RTPreSetTextProperty": {"landscapeProperty": {"charSize": 0.1},
                                                                        "portraitProperty": {"charSize": 0.2}}}}}}})");
    const auto seen = [&] {
        Step(0);
        Step(0);
        return std::tuple(Pixels(The<IRectTransform>("icon")->Size), Node("mark")->LocalScale().x,
                          The<CustomTextMesh>("name")->Size());
    };
    EXPECT_EQ(seen(), std::tuple(Vector2{40, 40}, 1.f, 0.1f));
    Kit2dCamera::OfUI()->OnScreenChange({0, 0, 720, 1280}, {0, 0, 720, 1280}, ScreenWrapper::ScreenMode::Portrait);
    EXPECT_EQ(seen(), std::tuple(Vector2{90, 90}, 2.f, 0.2f));
}

TEST_F(FollowersTest, PortraitSizeIsKeptDuringAScaleAnimation) {
    Make(R"({"children": {"panel": {"GrowsUpright": {"most": 1.5}}}})");
    Kit2dCamera::OfUI()->OnScreenChange({0, 0, 720, 1280}, {0, 0, 720, 1280}, ScreenWrapper::ScreenMode::Portrait);
    Step(0);
    for (const float scale : {0.8f, 0.9f, 1.f}) {
        Node("panel")->SetLocalScale({scale, scale, 1});
        Step(0);
        EXPECT_FLOAT_EQ(Node("panel")->LocalScale().x, 1.5f * scale);
    }
    Step(0);
    EXPECT_FLOAT_EQ(Node("panel")->LocalScale().x, 1.5f);
    Kit2dCamera::OfUI()->OnScreenChange({0, 0, 1280, 720}, {0, 0, 1280, 720}, ScreenWrapper::ScreenMode::Landscape);
    Step(0);
    Step(0);
    EXPECT_FLOAT_EQ(Node("panel")->LocalScale().x, 1);
}

TEST_F(FollowersTest, PortraitListIsNarrowerAndHigherWithFewerColumns) {
    Make(R"({"like": "Kit/Grid", "$width": 400, "$height": 100, "$columns": 4, "$uprightColumns": 2,
             "UprightSize": {"size": [200, 300]}, "children": {
        "a": {"Cell": {"size": [80, 40]}}, "b": {"Cell": {"size": [80, 40]}}, "c": {"Cell": {"size": [80, 40]}},
        "text": {"Label": {"text": "1", "width": 70}, "UprightSize": {"size": [90, 0]}}}})");
    const auto list = The<Kit2dUIScrollableArea>("Top");
    const Ref bar = list->scrollBar;
    const auto text = The<CustomTextMesh>("text");
    const auto shown = [&] {
        for (int i = 0; i < 2; i++) Step(0);
        return std::tuple(Pixels(list->Size()), Pixels(The<Kit2dSprite>("Top")->Dimensions() / PixelsPerUnit),
                          At("c") - At("a"), Pixels(bar->Object().LocalPosition().XY()),
                          std::round(bar->scrollBarLength * PixelsPerUnit),
                          std::round(text->textArea.x * text->Size() * PixelsPerUnit));
    };
    const auto lying = shown();
    EXPECT_EQ(lying, std::tuple(Vector2{400, 96}, Vector2{400, 100}, Vector2{170, 0}, Vector2{193, 0}, 84.f, 70.f));
    Kit2dCamera::OfUI()->OnScreenChange({0, 0, 720, 1280}, {0, 0, 720, 1280}, ScreenWrapper::ScreenMode::Portrait);
    EXPECT_EQ(shown(), std::tuple(Vector2{200, 296}, Vector2{200, 300}, Vector2{0, -45}, Vector2{93, 0}, 284.f, 90.f));
    Kit2dCamera::OfUI()->OnScreenChange({0, 0, 1280, 720}, {0, 0, 1280, 720}, ScreenWrapper::ScreenMode::Landscape);
    EXPECT_EQ(shown(), lying);
}

TEST_F(FollowersTest, CopyMadeInPortraitModeLooksLikeTheOthers) {
    Make(R"({"children": {"row": {"Cell": {"size": [90, 20]}, "UprightSize": {"size": [50, 40]},
                                  "UprightPlace": {"at": [5, 5], "scale": 2}}}})");
    Kit2dCamera::OfUI()->OnScreenChange({0, 0, 720, 1280}, {0, 0, 720, 1280}, ScreenWrapper::ScreenMode::Portrait);
    Step(0);
    const auto copy = Instantiate(Node("row"), top);
    const auto shown = [&] {
        Step(0);
        return std::tuple(Pixels(copy->Get<Cell>()->size), Pixels(copy->LocalPosition().XY()), copy->LocalScale().x);
    };
    EXPECT_EQ(shown(), std::tuple(Vector2{50, 40}, Vector2{5, 5}, 2.f));
    Kit2dCamera::OfUI()->OnScreenChange({0, 0, 1280, 720}, {0, 0, 1280, 720}, ScreenWrapper::ScreenMode::Landscape);
    Step(0);
    EXPECT_EQ(shown(), std::tuple(Vector2{90, 20}, Vector2{}, 1.f));
}

TEST_F(FollowersTest, RowWrapsToAnotherLineInPortraitMode) {
    Make(R"({"Row": {"space": 10, "length": 300, "uprightLength": 120, "anchor": "TopLeft"}, "children": {
        "a": {"Cell": {"size": [50, 20]}}, "b": {"Cell": {"size": [50, 30]}}, "c": {"Cell": {"size": [60, 20]}}}})");
    Step(0);
    EXPECT_EQ(At("c"), (Vector2{270, -15}));
    Kit2dCamera::OfUI()->OnScreenChange({0, 0, 720, 1280}, {0, 0, 720, 1280}, ScreenWrapper::ScreenMode::Portrait);
    for (int i = 0; i < 2; i++) Step(0);
    EXPECT_EQ(std::pair(At("b"), At("c")), std::pair(Vector2{95, -15}, Vector2{60, -50}));
}

TEST_F(FollowersTest, BarPictureAndListTakeTheSizeOfTheirNode) {
    Make(R"({"RootRectTransform": {"width": 300, "height": 120}, "children": {
        "bar": {"Kit2dSlicedSprite": {"sprite": "panel", "size": [50, 20]}, "RTSetProgressBar": {"onlyX": true},
                "MyUIProgressBar": {"slicedSpriteBar": "bar", "value": 0.5, "fullDimension": [50, 20]}},
        "far": {"children": {"picture": {"Kit2dSprite": {"sprite": "white", "size": [10, 10]},
                                         "RTSetSpriteDimmension": {"padding": [50, 0], "y": false}}}},
        "relay": {"RTBroadcast": {"listeners": ["picture"]}},
        "list": {"Kit2dUIScrollableArea": {}, "BoxCollider": {}, "RTSetScrollVisibleLength": {},
                 "children": {"contentContainer": {}}}}})");
    Step(0);
    Step(0);
    EXPECT_EQ(Pixels(The<Kit2dSprite>("bar")->Dimensions() / PixelsPerUnit), (Vector2{150, 20}));
    EXPECT_FLOAT_EQ(The<Kit2dSprite>("picture")->Scale().x, 20);
    EXPECT_FLOAT_EQ(The<Kit2dSprite>("picture")->Scale().y, 1);
    EXPECT_FLOAT_EQ(The<Kit2dUIScrollableArea>("list")->VisibleAreaLength() * PixelsPerUnit, 120);
    EXPECT_EQ(At("list"), (Vector2{0, 60}));
    EXPECT_EQ(Pixels(The<BoxCollider>("list")->center.XY()), (Vector2{0, -60})) << "the collider still covers the node";
}

TEST_F(FollowersTest, SixResultsFitOnOneLineAndSevenOnTwo) {
    for (const auto& [count, onFirst, firstY] : {std::tuple{6, 6, 0.f}, {7, 3, 30.f}}) {
        Make(R"({"Aligner": {}, "children": {
            "firstLineLayout": {"at": [0, 30, 0], "MyUILayout": {"lineLengthType": "Infinite", "alignMode": "Middle"}},
            "secondLineLayout": {"at": [0, -30, 0], "MyUILayout": {"lineLengthType": "Infinite"}}}})");
        std::vector<Ref<SceneObject>> results;
        for (int i = 0; i < count; i++) {
            results.push_back(SceneObject::Create("result"));
            results.back()->Add<MyUIBounds>()->alignDirLength = 20 / PixelsPerUnit;
        }
        top->Get<Aligner>()->Align(results);
        EXPECT_EQ(Node("firstLineLayout")->ChildCount(), onFirst);
        EXPECT_EQ(Pixels(results[0]->Position().XY()), (Vector2{10.f - 10 * static_cast<float>(onFirst), firstY}));
    }
}

TEST_F(FollowersTest, WidgetsSetTheirWidthAndReportAClickOnceWithTheNewestId) {
    Make(R"({"children": {
        "more": {"ButtonWidget": {"uiItem": "more", "buttonSprite": "more"}, "MyUIBounds": {}, )" +
         Touchable(60, 40) +
         R"(, "Kit2dSprite": {"sprite": "white", "size": [60, 40]}},
        "count": {"at": [200, 0, 0], "TextWidget": {"textMesh": "count"}, "MyUIBounds": {}, "Label": {}}}})");
    const auto button = The<ButtonWidget>("more");
    for (int i = 0; i < 2; i++) button->Init([&](int id, auto, const auto&) { Note(std::to_string(id)); });
    Tap("more");
    EXPECT_EQ(Notes(), "1");

    The<TextWidget>("count")->SetText("12 / 40");
    EXPECT_GT(The<MyUIBounds>("count")->alignDirLength, 0);
    EXPECT_EQ(The<MyUIBounds>("count")->alignDirLength, The<CustomTextMesh>("count")->GetTextMeshWidth());
}

TEST_F(FollowersTest, PartFadesTogetherKnowsItsAreaAndCountsUp) {
    Make(R"({"AlphaValueScaler": {}, "CustomArea": {}, "MyUITextFormater": {"FormatString": "{0} s",
                                                                            "textMeshes": ["time"]}, "children": {
        "back": {"at": [50, 0, 0], "Kit2dSprite": {"sprite": "white", "size": [100, 60], "color": "#ff0000"}},
        "time": {"at": [50, 0, -1], "Label": {}}}})");
    top->Get<MyUITextFormater>()->SetText(2.1f);
    Step(0);
    Step(0);
    EXPECT_EQ(The<CustomTextMesh>("time")->Text(), "3 s");
    top->Get<CustomArea>()->Fit();
    EXPECT_EQ(Pixels(top->Get<CustomArea>()->size.XY()), (Vector2{100, 60}));
    top->Get<AlphaValueScaler>()->SetValue(0.5f);
    EXPECT_EQ(The<Kit2dSprite>("back")->Color(), (Color{1, 1, 1, 0.5f}));
    EXPECT_EQ(The<CustomTextMesh>("time")->Geometry().colors.front().a, 0.5f);
}

TEST_F(FollowersTest, PartShowsOnlyInCertainEditions) {
    SetEdition(ProjectType::Halden_Japan);
    const std::string own = R"("Halden_Japan")";
    for (const auto& [toTurnOn, editions, shows] :
         {std::tuple{"true", own, true}, {"true", "", false}, {"false", own, false}, {"false", "", true}}) {
        Make(R"({"SceneObjectActivatorByProjectType": {"_activationInfos": {"_toTurnOn": )" + std::string(toTurnOn) +
             R"(, "_projectTypes": [)" + editions + "]}}}");
        EXPECT_EQ(top->ActiveSelf(), shows) << toTurnOn << " " << editions;
    }
}

} // namespace
