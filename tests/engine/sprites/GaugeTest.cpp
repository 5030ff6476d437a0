/*
 * Checks the progress bars, the radial fill, pictures made from loose textures, stencil masks and
 * sprites that follow a layout. Bars are compared by the sizes they give their sprites, whereas
 * the fill and the masks are drawn and read back pixel by pixel. Sizes are given in pixels and
 * positions in units, and 7.5 pixels make one unit. The text test runs in SampleWorld, so it calls
 * the static Make of SpriteStage.
 */
#include "engine/BoxCollider.h"
#include "ground/ui/framework/layout/MyUILayout.h"
#include "ground/ui/widgets/controls/Kit2dRadialFillSprite.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "ground/ui/widgets/toolkit/MyUILayoutEventListener.h"
#include "ground/ui/widgets/toolkit/StencilMasks.h"
#include "tests/engine/sprites/SpriteStage.h"
#include "tests/support/ground/SampleWorld.h"

using GaugeTest = SpriteStage;
using PictureTest = SpriteStage;
using GaugeTextTest = SampleWorld;

// "bar_red" has end caps of 6 pixels.
static constexpr const char* windowBar = R"({"CustomUIProgressBar": {}, "children": {
    "slicedSpriteBar": {"Kit2dSlicedSprite": {"sprite": "bar_red", "size": [400, 12]}},
    "patternTile": {"Kit2dTiledSprite": {"sprite": "white"}}}})";

TEST_F(GaugeTest, SlicedBarGrowsFromZeroAndReportsEachTimeItIsFull) {
    const auto bar = Make(windowBar)->Get<CustomUIProgressBar>();
    int filled = 0;
    bar->OnProgressComplete.Add({}, [&] { filled++; });
    // A quarter of 400 is 100, and the pattern fills what the two caps leave: 100 - 12 = 88. At
    // 0.02 the bar is 8 wide, less than both caps, so each shrinks to 4 and no pattern is left.
    // Values are limited to the range from 0 to 1. Completion is counted on arriving at full, so
    // the second full value in a row adds nothing, but the one after -1 does.
    const struct { float value, width, cap, pattern; int filled; } steps[] = {
        {0.25f, 100, 6, 88, 0}, {0.02f, 8, 4, 0, 0}, {1.2f, 400, 6, 388, 1}, {1, 400, 6, 388, 1}, {-1, 0, 0, 0, 1},
        {1, 400, 6, 388, 2}};
    for (const auto& step : steps) {
        bar->SetValue(step.value);
        EXPECT_EQ(bar->slicedSpriteBar->Dimensions(), (Vector2{step.width, 12}));
        EXPECT_EQ(bar->slicedSpriteBar->Border().left, step.cap);
        EXPECT_EQ(bar->patternTile->Dimensions().x, step.pattern);
        EXPECT_EQ(filled, step.filled);
    }
}

TEST_F(GaugeTest, NewAnimationReplacesTheCurrentOne) {
    const auto bar = Make(windowBar)->Get<CustomUIProgressBar>();
    bar->SetValueWithAnimation(0, 0);
    // A duration of 0 still replaces the animation before it, so one frame later the bar has this
    // value.
    bar->SetValueWithAnimation(0.5f, 0);
    Pass(0.05f);
    EXPECT_EQ(bar->Value(), 0.5f);
    bar->SetValueWithAnimation(1, 2);
    Pass(1);
    EXPECT_NEAR(bar->Value(), 0.75f, 0.02f);
    // The animation to 1 has a second left here. Three seconds later the bar would have been moved
    // away from 0.25 if the old animation were still running.
    bar->SetValueWithAnimation(0.25f, 1);
    Pass(3);
    EXPECT_EQ(bar->Value(), 0.25f);
}

TEST_F(GaugeTextTest, BarShowsPercentageMarksAndNumbers) {
    const auto bar = SpriteStage::Make(R"({"CustomUIProgressBar": {"isScalableBarReverse": true,
        "countTextList": ["a", "b"], "m_fPointValue": [0.5, 1], "m_btnPointList": ["a", "b"]},
        "children": {"scalableBar": {}, "tMesh": {"Label": {}}, "a": {"Label": {}}, "b": {"Label": {}}}})")
                         ->Get<CustomUIProgressBar>();
    bar->SetValue(0.999f);
    bar->SetPoint();
    bar->Init();
    // The percentage is rounded down, so 100% isn't shown before the bar is full.
    EXPECT_EQ(bar->tMesh->Text(), "99%");
    // The reversed bar shows the rest, 1 - 0.999.
    EXPECT_NEAR(bar->scalableBar->LocalScale().x, 0.001f, 1e-6f);
    // A mark lights up once the value reaches its point: 0.999 has passed 0.5 but not 1.
    EXPECT_TRUE(bar->m_btnPointList[0]->ActiveSelf());
    EXPECT_FALSE(bar->m_btnPointList[1]->ActiveSelf());
    EXPECT_THAT(bar->countTextList[1]->Text(), testing::HasSubstr("2"));
}

TEST_F(GaugeTest, FieldBarShrinksEvenlyAndItsPreviewDropsBack) {
    const auto bar = Make(R"({"SimulatableProgressBar": {}, "children": {
        "slicedSpriteBar": {"Kit2dSlicedSprite": {"sprite": "bar_red", "size": [200, 12]}},
        "simulateGaugeSprite": {"Kit2dSlicedSprite": {"sprite": "bar_gold"}}}})")->Get<SimulatableProgressBar>();
    // 0.03 of 200 is 6 pixels, less than the two caps of 6. This bar keeps a size of 12 x 12 and
    // scales both directions by 6 / 12, so the caps stay round instead of being cut.
    bar->SetValue(0.03f);
    EXPECT_EQ(bar->slicedSpriteBar->Dimensions(), (Vector2{12, 12}));
    EXPECT_EQ(bar->slicedSpriteBar->Scale(), (Vector3{0.5f, 0.5f, 1}));
    // The smallest preview above 0 is still 12 x 12 before scaling, 0 has no size at all, and 3 is
    // limited to the full 200.
    for (const auto& [value, size] : {std::pair{0.001f, Vector2{12, 12}}, {0.f, {0, 0}}, {3.f, {200, 12}}}) {
        bar->SetSimulateValue(value);
        EXPECT_EQ(bar->simulateGaugeSprite->Dimensions(), size);
    }
    // Setting the real value also drops the preview of 3, so after the resize both bars are half
    // of 300. The bounds include the scale and so show that it is back to 1.
    bar->SetValue(0.5f);
    bar->SetFullDimensionX(300);
    EXPECT_EQ(bar->slicedSpriteBar->GetBounds().Size().x, 150 / PixelsPerUnit);
    EXPECT_EQ(bar->simulateGaugeSprite->Dimensions().x, 150);
}

TEST_F(GaugeTest, RadialFillFollowsTheAngleInBothDirections) {
    OpenScreen();
    const auto pie = NewSprite<Kit2dRadialFillSprite>("white");
    pie->SetDimensions({20, 20});
    // One pixel in each eighth, counterclockwise from the top.
    const Vector2 eighths[] = {{-3, 8}, {-9, 2}, {-9, -3}, {-3, -9}, {2, -9}, {8, -3}, {8, 2}, {2, 8}};
    // The mesh has 4 vertices for each quarter the fill touches: 0.375 reaches into a second
    // quarter and needs 8, and 0.92 reaches the fourth and needs 16. A full picture is a single
    // quad again. Inverting fills clockwise from the top, so the last three eighths light up. 0.92
    // leaves about 29 degrees open, which includes the last pixel.
    const std::tuple<float, bool, std::string, int> cases[] = {
        {0, false, "........", 0},     {0.125f, false, "w.......", 4}, {0.5f, false, "wwww....", 8},
        {0.375f, true, ".....www", 8}, {0.92f, false, "wwwwwww.", 16}, {1.5f, false, "wwwwwwww", 4}};
    for (const auto& [fill, invert, expected, vertices] : cases) {
        pie->SetFillAngle(fill);
        pie->SetInvertFill(invert);
        std::string seen;
        for (const Vector2 at : eighths) seen += Row(static_cast<int>(at.y), static_cast<int>(at.x), 1);
        EXPECT_EQ(seen, expected) << fill;
        EXPECT_EQ(pie->mesh->VertexCount(), vertices) << fill;
    }
}

TEST_F(PictureTest, LooseTextureIsShownWithItsAlphaMap) {
    OpenScreen();
    const auto picture = std::make_shared<Texture>(Picture(4, 2, green));
    Picture half(4, 2, black);
    // White in the map is opaque and black is transparent, so just the left half of the green
    // picture may be seen.
    for (int y : {0, 1}) half.At(0, y) = half.At(1, y) = white;
    const auto loose = SceneObject::Create("loose")->Add<Kit2dSpriteFromTexture>();

    loose->CreateETC1({PixelsPerUnit}, picture, std::make_shared<Texture>(half), SpriteAnchor::LowerLeft);
    loose->ForceBuild();
    EXPECT_EQ(Row(0, -2, 7), "..gg...");
    // Without a map the whole width shows, so the earlier map must not linger.
    loose->Create({PixelsPerUnit}, picture, SpriteAnchor::MiddleCenter);
    EXPECT_EQ(Row(0, -2, 7), "gggg...");
    loose->iosScale = {0.25f, 1, 1};
    // The flag brings in iosScale: 4 pixels x 2 x 0.25 leaves a width of 2.
    loose->SetScale({2, 1, 1}, true);
    EXPECT_EQ(Row(0, -2, 7), ".gg....");
    loose->Create({}, nullptr, SpriteAnchor::MiddleCenter);
    EXPECT_EQ(Row(0, -2, 7), ".......");
    loose->texture = nullptr;
    // Once the texture is cleared the component holds no other reference, so the picture is freed
    // with its last outside owner.
    EXPECT_EQ(picture.use_count(), 1);
}

TEST_F(PictureTest, StencilMaskShowsOnlySpritesWithItsValue) {
    OpenScreen();
    const auto box = Make(R"({"at": [0, 0, 1], "MyUIStencilMask": {"size": [4, 8], "stencilValue": 3}})");
    const auto disc = Make(R"({"at": [0, 0, 2], "MyUICircleStencilMask": {"radius": 75, "stencilValue": 5}})");
    const auto content = NewSprite("white");
    content->SetDimensions({60, 30});
    content->SetSharedMaterial(collection->MaterialWith("Orvane/Stencil/Sprite"));
    content->OwnMaterial()->SetInt("_Stencil", 3);
    EXPECT_EQ(Row(0, -4, 10), "..wwww....");
    // Moves the middle of the box 2 pixels to the right and widens it from 4 to 6, so it covers -1
    // to 4.
    box->Get<MyUIStencilMask>()->Reshape(Vector3{2, 0, 0} / PixelsPerUnit, Vector3{2, 0, 0} / PixelsPerUnit);
    EXPECT_EQ(Row(0, -4, 10), "...wwwwww.");
    content->OwnMaterial()->SetInt("_Stencil", 5);
    // The disc is larger than the screen but lies behind the box. Where they overlap the box's 3
    // stays, which leaves a hole in the content that asks for 5.
    EXPECT_EQ(Row(0, -4, 10), "www......w");
    EXPECT_EQ(disc->Get<MeshRenderer>()->mesh->VertexCount(), 13);
}

TEST_F(PictureTest, BackgroundFollowsItsLayout) {
    const auto made = Make(R"({"children": {
        "Back": {"Kit2dSlicedSprite": {"sprite": "panel"}, "MyUILayoutEventListener": {"rectPadding": [15, 0]}},
        "Mark": {"MyUILayoutEventListener": {"setPosAnchor": "BottomRight"}},
        "Row": {"MyUILayout": {"lineLengthType": "Infinite", "layoutWidth": 30},
                "on": {"onLayoutRefreshed": ["Back.SetSpriteDimmension", "Mark.SetPos"]}, "children": {
            "Cell": {"MyUIBounds": {"alignDirLength": 60, "perDirLength": 30}, "BoxCollider": {},
                     "MyUILayoutEventListener": {}, "on": {"onBoundsSizeChanged": "SetBoxColliderSize"}}}}}})");
    // Refreshing sends the cell's size to its collider and the row's size to Back and Mark. The
    // row is 60 x 30 pixels, or 8 x 4 units. Back adds 15 on both sides for a width of 90 and sits
    // at the middle, x 4; Mark goes to the right edge, 2 units down.
    made->Find("Row")->Get<MyUILayout>()->Refresh();
    EXPECT_EQ(made->Find("Back")->Get<Kit2dSprite>()->Dimensions(), (Vector2{90, 30}));
    EXPECT_EQ(made->Find("Back")->Position(), (Vector3{4, 0, 0}));
    EXPECT_EQ(made->Find("Mark")->Position(), (Vector3{8, -2, 0}));
    EXPECT_EQ(made->Find("Row/Cell")->Get<BoxCollider>()->size, (Vector3{8, 4, 1}));
    EXPECT_EQ(made->Find("Row/Cell")->Get<BoxCollider>()->center, (Vector3{4, -2, 0}));
}
