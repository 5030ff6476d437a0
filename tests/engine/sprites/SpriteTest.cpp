/*
 * Draws sprites on a hidden screen and reads single pixels back, so expected rows can be written
 * as text. The tests cover how each type fills its size, templates and copies, animation clips,
 * clip rectangles, and the renderer's shortcuts for sprites that are off screen or unchanged. The
 * stage's "framed" sprite, 6 x 6 with a border of 2, makes stretching, slicing and tiling look
 * different. Row runs a frame itself, so a change made just before it is already in the picture.
 */
#include "engine/BoxCollider.h"
#include "engine/draw/ClipRect.h"
#include "engine/draw/DrawStats.h"
#include "engine/sprites/Kit2dSpriteAnimator.h"
#include "tests/engine/sprites/SpriteStage.h"
#include "tests/support/ground/LoggedErrors.h"

using SpriteTest = SpriteStage;

TEST_F(SpriteTest, EachSpriteTypeFillsItsSizeDifferently) {
    OpenScreen();
    // Anchoring at the middle left puts the sprite's left edge at x 0, so a row from -1 begins
    // with one empty pixel. The sprite is destroyed before the next one is drawn in the same
    // place.
    const auto middleRow = [&](Ref<Kit2dSprite> sprite, float width) {
        sprite->SetAnchor(SpriteAnchor::MiddleLeft);
        sprite->SetDimensions({width, 6});
        const std::string row = Row(0, -1, 14);
        DestroyNow(&sprite->Object());
        return row;
    };
    // The middle row of "framed" is rrggrr. Stretching to 12 doubles each colour, slicing keeps
    // the borders at 2 and stretches the green to 8, and tiling to 9 repeats the picture and cuts
    // the second copy after 3 pixels. At a width of 2 the sliced borders shrink to 1 each.
    EXPECT_EQ(middleRow(NewSprite("framed"), 12), ".rrrrggggrrrr.");
    EXPECT_EQ(middleRow(NewSprite<Kit2dSlicedSprite>("framed"), 12), ".rrggggggggrr.");
    EXPECT_EQ(middleRow(NewSprite<Kit2dSlicedSprite>("framed"), 2), ".rr...........") << "smaller than its borders";
    EXPECT_EQ(middleRow(NewSprite<Kit2dTiledSprite>("framed"), 9), ".rrggrrrrg....");
    const auto clipped = NewSprite<Kit2dClippedSprite>("framed");
    // Keeps the left half of the stretched picture, so 6 of its 12 pixels remain.
    clipped->SetClipTopRight({0.5f, 1});
    EXPECT_EQ(middleRow(clipped, 12), ".rrrrgg.......");
}

TEST_F(SpriteTest, TemplateUsesPixelsAndItsCopyLooksTheSame) {
    OpenScreen();
    const auto made = Make(R"({"at": [15, 0, 2], "BoxCollider": {}, "Kit2dSprite":
        {"size": [4, 30], "color": "#00ff00", "anchor": "UpperRight", "createBoxCollider": true}})");
    made->Get<Kit2dSprite>()->SetSprite(collection, 4);
    // Only x and y are converted from pixels: 15 becomes 2 units, while the depth stays 2.
    EXPECT_EQ(made->LocalPosition(), (Vector3{2, 0, 2}));
    // The sprite hangs below its anchor, so the middle of its 4 units of height is at -2.
    EXPECT_EQ(made->Get<BoxCollider>()->center.y, -2);
    EXPECT_EQ(made->Get<BoxCollider>()->size.y, 4);

    const auto copy = Instantiate(made->Get<Kit2dSprite>());
    // Mirrors around the anchor on the right edge: the original covers x 11 to 14 and the copy 15
    // to 18. Both hang down from y 0, so row 0 itself stays empty.
    copy->SetScale({-1, 1, 1});
    copy->SetColor(red);
    EXPECT_EQ(Row(-1, 10, 10), ".ggggrrrr.");
    EXPECT_EQ(Row(0, 10, 10), "..........");
    EXPECT_EQ(copy->SpriteName(), "white");
}

TEST_F(SpriteTest, MissingSpriteIsLoggedAndDrawsNothing) {
    OpenScreen();
    const auto sprite = NewSprite("white");
    ExpectError("test has no sprite gone");
    sprite->SetSprite("gone");
    EXPECT_EQ(Row(0, -1, 2), "..");
    EXPECT_EQ(sprite->SpriteId(), -1);
    // A failed lookup must leave the sprite usable, so a valid id brings it back.
    sprite->SetSprite(4);
    EXPECT_EQ(Row(0, -1, 2), "ww");
}

TEST_F(SpriteTest, ClipLoopsOrStopsOnItsLastFrame) {
    collection->clips = {{"loop", 0, 10, WrapMode::Loop, {3, 4}}, {"once", 1, 10, WrapMode::Once, {3, 4}}};
    const auto sprite = NewSprite("white");
    const auto animator = sprite->Object().Add<Kit2dSpriteAnimator>();
    int ends = 0;
    animator->AnimationCompleted.Add({}, [&] { ends++; });
    const auto frames = [&] {
        std::string seen;
        // Half a clip frame of 0.1 seconds, so each later check falls between two changes.
        Pass(0.05f);
        for (int i = 0; i < 4; i++, Pass(0.1f)) seen += std::to_string(sprite->SpriteId());
        return seen;
    };
    animator->Play("loop");
    EXPECT_EQ(frames(), "3434");
    animator->Play(1);
    EXPECT_EQ(frames(), "3444");
    // The looping clip played for longer but reports no end.
    EXPECT_EQ(ends, 1);
}

TEST_F(SpriteTest, ClipRectsCutOnlyTheirChildren) {
    OpenScreen();
    // The outer rectangle covers x -4 to 3 and the inner one 2 to 9. A child of the inner one is
    // cut by both, which leaves 2 and 3, and the sprite without a parent isn't cut.
    const auto outer = Make(R"({"ClipRect": {"size": [8, 30]},
                                "children": {"inner": {"ClipRect": {"size": [8, 30], "center": [6, 0]}}}})");
    NewSprite("white", {0, 0}, outer)->SetDimensions({40, 2});
    NewSprite("white", {0, 4}, outer->Find("inner"))->SetDimensions({40, 2});
    NewSprite("white", {0, 8})->SetDimensions({40, 2});
    EXPECT_EQ(Row(0, -6, 12), "..wwwwwwww..");
    EXPECT_EQ(Row(4, -6, 12), "........ww..");
    EXPECT_EQ(Row(8, -6, 12), "wwwwwwwwwwww");
    // With the outer one disabled, the inner one still cuts at 2, and the row ends before its
    // right edge.
    outer->Get<ClipRect>()->SetEnabled(false);
    EXPECT_EQ(Row(4, -6, 12), "........wwww");
}

TEST_F(SpriteTest, OffScreenSpritesCostNothingUntilTheyReturn) {
    OpenScreen();
    const auto parent = SceneObject::Create("parent");
    const auto moves = NewSprite("white", {1000, 0}, parent), grows = NewSprite("white", {0, 500});
    NewSprite("white", {-2000, 0});
    // Long enough for the renderer to stop looking at sprites that stay out of view.
    const auto rest = [&] { Pass(3.5f); };
    rest();
    EXPECT_EQ(drawStats.renderersLookedAt, 0);

    // The first sprite returns through its parent's move, the second by growing: 1200 high around
    // y 500, it reaches down to -100. Neither object's own position is touched.
    parent->SetLocalPosition({-996 / PixelsPerUnit, 0, 0});
    grows->SetDimensions({2, 1200});
    EXPECT_EQ(Row(0, -2, 8), ".ww..ww.");
    rest();
    EXPECT_EQ(Row(0, -2, 8), ".ww..ww.");
    moves->Object().SetActive(false);
    DestroyNow(&grows->Object());
    EXPECT_EQ(Row(0, -2, 8), "........");
    // Here the sprite has stayed where it was and the camera comes to it, so a moving camera must
    // bring resting sprites back too.
    camera->Object().SetLocalPosition({-2000 / PixelsPerUnit, 0, -100});
    EXPECT_EQ(Row(0, -2, 4), ".ww.");
}

TEST_F(SpriteTest, ShowingOrHidingOneSpriteUploadsOnlyThatSprite) {
    OpenScreen();
    std::vector<Ref<Kit2dSprite>> sprites;
    for (int i = 0; i < 200; i++) sprites.push_back(NewSprite("white", {0, i == 1 ? 0.f : 8.f}));
    for (const bool shown : {true, false, true}) {
        // Has to be read before SetActive. The first round changes nothing and draws all the
        // sprites for the first time, so its upload isn't limited.
        const bool changes = sprites[1]->Object().ActiveSelf() != shown;
        sprites[1]->Object().SetActive(shown);
        EXPECT_EQ(Row(0, -1, 2), shown ? "ww" : "..");
        if (changes) EXPECT_LE(drawStats.uploadedBytes, 136u);
        EXPECT_EQ(drawStats.drawCalls, 1);
    }
}

TEST_F(SpriteTest, ReusedBuffersDrawTheSameAsNewOnes) {
    OpenScreen();
    // A fixed seed repeats the same changes on each run, and the braces below evaluate their
    // arguments from left to right, so a failing round can be reproduced.
    std::mt19937 random(7);
    const auto upTo = [&](unsigned end) { return static_cast<float>(random() % end); };
    std::vector<Ref<Kit2dSprite>> sprites;
    for (int i = 0; i < 40; i++) sprites.push_back(NewSprite<Kit2dTiledSprite>("framed"));
    for (int round = 0; round < 60; round++) {
        for (int i = 0; i < 8; i++) {
            Kit2dSprite& sprite = *sprites[random() % sprites.size()];
            switch (random() % 4) {
            case 0: sprite.Object().SetActive(!sprite.Object().ActiveSelf()); break;
            // Tiled sprites need more or fewer vertices as their size changes, so their places in
            // the buffers have to be freed and reused.
            case 1: sprite.SetDimensions({upTo(60), upTo(40)}); break;
            // Half transparent, so drawing overlapping sprites in another order gives another
            // picture.
            case 2: sprite.SetColor({upTo(4) / 3, upTo(4) / 3, 1, 0.5f}); break;
            default: sprite.Object().SetLocalPosition({upTo(16) - 8, upTo(8) - 4, upTo(3)});
            }
        }
        engine.Frame();
        const Picture kept = Screen::Shot();
        // A copied camera has to build its buffers anew. It is destroyed in the same round, so the
        // next frame again draws through the camera whose buffers have been reused.
        const auto fresh = Instantiate(camera);
        fresh->Draw();
        ASSERT_TRUE(Screen::Shot().pixels == kept.pixels) << "round " << round;
        DestroyNow(&fresh->Object());
    }
}
