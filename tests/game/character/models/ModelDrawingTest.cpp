/*
 * Draws monsters, cards and a small test mesh into a picture of 200 x 100 pixels and judges the
 * result by colors at chosen pixels. One world unit is 100 pixels, so a position can be read as a
 * pixel directly. Depth decides what covers what: the camera looks along positive z, so a smaller
 * z is in front. Tests with other figures hide the common slime first, and a change to the scene
 * shows after the next Frame.
 */
#include "engine/draw/DrawStats.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/MixedCall.h"
#include "engine/models/ModelQueue.h"
#include "game/character/model/animation/AnimationHit.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/ui/framework/helpers/StencilShaders.h"
#include "ground/ui/widgets/toolkit/StencilMasks.h"
#include "tests/game/character/models/FigureWorld.h"

namespace {

constexpr Color32 red{255, 0, 0, 255};

/// A green slime in the centre of a picture of 200 x 100 pixels.
struct ModelDrawingTest : FigureWorld {
    // Members are initialized in this order, so the screen and camera exist before the first model
    // is loaded.
    Ref<Camera> camera = Show(200, 100, 100);
    Ref<SceneObject> slime = Spawn(AssetBundleGroupName::PublicMonster, "5001");
    std::shared_ptr<Material> plain = std::make_shared<Material>("Sprite");

    ModelDrawingTest() { slime->SetLocalPosition({1, 0.25f, 0}); }
    // The card is one unit wide and high and extends to the left of its position: {1, 0} covers
    // the pixels 0 to 99 in x. All cards share one material at first, so the drawing order can't
    // rely on a change of material.
    Ref<SceneObject> RedCard(Vector3 position) {
        const auto card = SceneObject::Create("card")->Add<MeshRenderer>();
        card->Object().SetLocalPosition(position);
        card->mesh = std::make_shared<Mesh>();
        card->mesh->SetVertices({{{-1, 0, 0}, {0, 0, 0}, {0, 1, 0}, {-1, 1, 0}}});
        card->mesh->SetColors(std::array{red, red, red, red});
        card->mesh->SetTriangles({{0, 1, 2, 2, 3, 0}});
        card->SetSharedMaterial(plain);
        return &card->Object();
    }
    // The margin of 40 keeps out the sky, whose blue is stronger than its green.
    static bool Green(Color32 c) { return c.g > c.r + 40 && c.g > c.b + 40; }
};

TEST_F(ModelDrawingTest, ModelIsDrawnBetweenSpritesOfOneMaterial) {
    RedCard({1, 0, -0.01f});
    RedCard({2, 0, 0.01f});
    Frame();
    const Picture picture = Screen::Shot();
    // The left card is in front of the slime and hides it, while the right one is behind: the
    // slime covers it at 110 and leaves it visible at 180.
    EXPECT_EQ(picture.At(90, 45), red);
    EXPECT_TRUE(Green(picture.At(110, 45)));
    EXPECT_EQ(picture.At(180, 45), red);
}

TEST_F(ModelDrawingTest, ModelsAtTheSameDepthDontIntersect) {
    const auto king = Spawn(AssetBundleGroupName::PublicMonster, "5003");
    king->SetLocalPosition({1.1f, 0.25f, 0}); // the king is larger, so at the same depth it would be drawn in front
    const auto colors = [&] {
        Frame();
        Frame();
        int green = 0, blue = 0;
        for (const Color32 c : Screen::Shot().pixels) {
            green += Green(c);
            // The sky isn't counted, since its blue exceeds its red by just about 82.
            blue += c.b > c.r + 120 && c.b < 250;
        }
        return std::pair(green, blue);
    };
    // In these names "before" means in front. At equal depth the king is in front, so little green
    // is left.
    const auto [greenBehind, blueBefore] = colors();
    slime->SetLocalPosition({1, 0.25f, -0.001f});
    const auto [greenBefore, blueBehind] = colors();
    // With the king gone the slime is whole. If about as many green pixels were there before, the
    // king did not cut through it. The tolerance of 20 pixels allows for small differences between
    // the frames.
    king->SetActive(false);
    EXPECT_NEAR(colors().first, greenBefore, 20) << "no part of the king is visible through the slime in front of it";
    EXPECT_LT(greenBehind, greenBefore / 2);
    EXPECT_LT(blueBehind, blueBefore);
}

TEST_F(ModelDrawingTest, TwoCamerasCanShowAModelAtDifferentDistances) {
    const auto other = SceneObject::Create("other")->Add<Camera>();
    // This camera is 30 units away instead of 10. Both are orthographic with the same size, so the
    // slime must look equally large.
    other->Object().SetPosition(camera->Object().Position() - Vector3{0, 0, 20});
    other->orthographicSize = camera->orthographicSize;
    other->farClip = 100;
    other->order = 1;
    other->viewport = {0.5f, 0, 0.5f, 1};
    camera->viewport = {0, 0, 0.5f, 1};
    Frame();
    const Picture picture = Screen::Shot();
    // Each half of the picture has its own camera centred on x = 1, so the slime appears at 50 and
    // again at 150.
    EXPECT_TRUE(Green(picture.At(50, 45)));
    EXPECT_TRUE(Green(picture.At(150, 45)));
}

TEST_F(ModelDrawingTest, HasAnOutlineEvenMirroredAndInATexture) {
    camera->target = std::make_shared<RenderTexture>(200, 100);
    CustomUtils::ChangeOutlineColor(slime, red);
    CustomUtils::ChangeOutlineThickness(slime, 0.02f);
    // A negative scale reverses the winding of the triangles, which would swap front and back
    // faces if the drawing ignored it. The outline must be found at the same pixel both times.
    for (const float side : {1.f, -1.f}) {
        slime->SetLocalScale({side, 1, 1});
        Frame();
        const Picture picture = camera->target->Pixels();
        EXPECT_TRUE(Green(picture.At(100, 45)));
        EXPECT_EQ(picture.At(129, 34), red);
    }
}

TEST_F(ModelDrawingTest, WithManyFiguresHalfAreRedrawnPerFrameButAllMove) {
    slime->SetActive(false);
    std::vector<Ref<SceneObject>> slimes;
    for (int i = 0; i < 10; i++) {
        slimes.push_back(Spawn(AssetBundleGroupName::PublicMonster, "5001"));
        slimes.back()->SetLocalScale({0.25f, 0.25f, 0.25f});
    }
    const auto line = [&](float height) {
        // The slimes stand 20 pixels apart, with centres at 10, 30 and so on up to 190, so x / 20
        // in show gives the index of the slime.
        for (size_t i = 0; i < slimes.size(); i++)
            slimes[i]->SetLocalPosition({0.1f + 0.2f * static_cast<float>(i), height, 0});
    };
    const auto show = [&](const auto& isSuch, int from) { // for each slime, whether any pixel in these 30 rows matches
        Frame();
        const Picture picture = Screen::Shot();
        std::vector<bool> such(slimes.size());
        for (int x = 0; x < 200; x++)
            for (int y = from; y < from + 30; y++)
                if (isSuch(picture.At(x, y))) such[static_cast<size_t>(x) / 20] = true;
        return such;
    };
    // The limits are loose because a thin rim may be blended with its surroundings.
    const auto isRim = [](Color32 c) { return c.r > 140 && c.g < 90 && c.b < 90; };
    const std::vector<bool> all(slimes.size(), true), none(slimes.size(), false);

    MixedCall::MixAlways(false); // don't mix textures, as with software rendering
    // This slime is to be redrawn in each frame, so it must be among the first five below.
    ModelQueue::DrawAlways(*slimes[3]);
    line(0.1f);
    for (int i = 0; i < 3; i++) EXPECT_EQ(show(Green, 10), all);
    line(0.6f);
    // Moving takes effect in the next frame for all ten, and no old image stays behind in the
    // lower rows.
    EXPECT_EQ(show(Green, 60), all);
    EXPECT_EQ(show(Green, 10), none);
    for (const auto& each : slimes) {
        CustomUtils::ChangeOutlineColor(each, red);
        CustomUtils::ChangeOutlineThickness(each, 0.008f);
    }
    // A new outline needs a redraw, unlike a move. Half of the ten are redrawn in the first frame
    // and the rest in the second, so each call of show matters here: it draws one frame.
    const std::vector<bool> first = show(isRim, 55);
    EXPECT_EQ(std::ranges::count(first, true), 5);
    EXPECT_TRUE(first[3]);
    EXPECT_EQ(show(isRim, 55), all);
    // The setting is static and would carry over into later tests.
    MixedCall::MixAlways();
}

TEST_F(ModelDrawingTest, TooManyFiguresForTheirTextureKeepTheirOrder) {
    slime->SetActive(false);
    constexpr int count = 10;
    const auto colorOf = [](int i) { return Color32{static_cast<unsigned char>(25 * i), 0, 255, 255}; };
    for (int i = 0; i < count; i++) { // each one covers most of the previous one
        const auto each = Spawn(AssetBundleGroupName::PublicMonster, "5001");
        // Each figure is 15 pixels further right and a little nearer than the previous one, so a
        // strip with its left rim stays visible.
        each->SetLocalPosition({0.35f + 0.15f * static_cast<float>(i), 0.25f, -0.01f * static_cast<float>(i)});
        CustomUtils::ChangeOutlineColor(each, colorOf(i));
        CustomUtils::ChangeOutlineThickness(each, 0.02f);
    }
    Frame();
    const Picture picture = Screen::Shot();
    std::vector<int> fromLeft;
    // One row of pixels is read from left to right, and repeated hits on the same figure count
    // once. A figure drawn in the wrong order would be missing or turn up again after its
    // successor.
    for (int x = 0; x < 200; x++)
        for (int i = 0; i < count; i++)
            if (picture.At(x, 35) == colorOf(i) && (fromLeft.empty() || fromLeft.back() != i)) fromLeft.push_back(i);
    EXPECT_EQ(fromLeft, (std::vector{0, 1, 2, 3, 4, 5, 6, 7, 8, 9}));
}

TEST_F(ModelDrawingTest, SmallModelsUseFewerTriangles) {
    slime->SetActive(false);
    ModelMesh square;
    square.vertices = {{{0, 0, 0}}, {{0, 1, 0}}, {{1, 1, 0}}, {{1, 0, 0}}};
    square.subMeshes = {{0, 1, 2, 2, 3, 0}};
    // Of the two triangles that form the square this keeps the upper left one, so the lower right
    // corner is empty when the reduced version is drawn.
    square.fewerTriangles = {{0, 1, 2}};
    const auto model = SceneObject::Create("square")->Add<ModelRenderer>();
    model->mesh = std::make_shared<ModelMesh>();
    model->mesh->Append(square);
    model->mesh->RecalculateBounds();
    model->SetSharedMaterials({std::make_shared<Material>("Orvane/BasicOutline")});
    const auto showsItsCorner = [&](float size) { // size in hundreds of pixels
        model->Object().SetLocalScale({size, size, 1});
        Frame();
        const Picture picture = Screen::Shot();
        const auto at = [&](float x, float y) {
            return picture.At(static_cast<int>(100 * size * x), static_cast<int>(100 * size * y));
        };
        // This point lies in both versions and proves that the model was drawn at all. The pixel
        // at 199 is background, as the square ends at 90 or less.
        EXPECT_NE(at(0.3f, 0.7f), picture.At(199, 50));
        return at(0.7f, 0.3f) != picture.At(199, 50);
    };
    // At 0.9 the square is 90 pixels wide and keeps both triangles; at 0.2 it is 20 pixels wide
    // and gets the reduced version.
    EXPECT_TRUE(showsItsCorner(0.9f));
    EXPECT_FALSE(showsItsCorner(0.2f));
}

TEST_F(ModelDrawingTest, FewerTrianglesKeepSmallShapes) {
    const auto meshOf = [](const Ref<SceneObject>& model) { return model->GetInChildren<ModelRenderer>()->mesh; };
    const auto mira = meshOf(Spawn(AssetBundleGroupName::PublicNPC, "Mira"));
    // The sizes count corners, three per triangle, so the ratio is that of the triangles: less
    // than three quarters may remain.
    EXPECT_LT(mira->fewerTriangles.back().size(), mira->subMeshes.back().size() * 3 / 4);

    const auto bow = meshOf(Spawn(AssetBundleGroupName::PublicPlayerWeapon, "Bow_Hunter")); // has a thin string
    const auto colors = [&](const std::vector<unsigned>& triangles) {
        std::set<std::array<int, 3>> all;
        for (const unsigned corner : triangles) {
            const Color32 c = bow->vertices[corner].color;
            all.insert({c.r, c.g, c.b});
        }
        return all;
    };
    // If the reduction dropped a thin part with a color of its own, that color would be missing
    // from the set.
    EXPECT_EQ(colors(bow->fewerTriangles.at(0)), colors(bow->subMeshes.at(0)));
}

TEST_F(ModelDrawingTest, OffScreenModelIsntDrawnOrPosedButSendsEvents) {
    int hits = 0;
    slime->Add<AnimationHit>()->OnDoHit.Add(nullptr, [&] { hits++; });
    const auto body = CustomUtils::FindChildByName(slime, "Bip001 Pelvis");
    slime->Get<Animation>()->Play("Attack");
    Run(0.1);
    EXPECT_EQ(drawStats.drawCalls, 1);
    EXPECT_EQ(drawStats.uploadedBytes, 0u);

    // The view ends at x = 2, so the slime is now far outside.
    slime->SetLocalPosition({5, 0, 0});
    Run(0.1);
    // The scale of a bone is taken while the attack is still running. If the model were posed
    // during the next 0.4 seconds, the scale could change.
    const Vector3 scale = body->LocalScale();
    Run(0.4);
    EXPECT_EQ(drawStats.drawCalls, 0);
    EXPECT_EQ(body->LocalScale(), scale);
    // The hits are counted over all 0.6 seconds, so the event must come once, neither lost nor
    // repeated when the model leaves the view.
    EXPECT_EQ(hits, 1);
}

TEST_F(ModelDrawingTest, StencilShadersDrawOnlyWhereTheirValueIsSet) {
    // The mask covers the left half of the picture and lies behind the slime, so its stencil value
    // is there when the slime is drawn.
    const auto mask = RedCard({1, 0, 1})->Get<MeshRenderer>();
    mask->SetSharedMaterial(std::make_shared<Material>("Hidden/StencilWriter"));
    mask->SharedMaterial()->SetInt("_Stencil", 1);
    for (const char* name : {"Orvane/Stencil/Orvane/BasicOutline", "Orvane/Stencil/Unlit/ColorizeAlpha2"}) {
        CustomUtils::SetShader(slime, Shader::Find(name), [](Material& each) { each.SetInt("_Stencil", 1); });
        Frame();
        const Picture picture = Screen::Shot();
        EXPECT_TRUE(Green(picture.At(90, 45))) << name;
        // Right of the mask the slime is cut off, so the pixel equals the empty corner.
        EXPECT_EQ(picture.At(110, 45), picture.At(199, 0)) << name;
    }

    // The plain shader is put back so that the last check depends on ReplaceShaders alone. The
    // viewer's mask object is inactive and supplies just the value 1; the card still writes it to
    // the stencil.
    CustomUtils::SetShader(slime, Shader::Find("Orvane/BasicOutline"));
    const auto viewer = slime->Add<UIModelViewer>();
    viewer->stencilMask = SceneObject::Create("Mask")->Add<MyUIStencilMask>();
    viewer->stencilMask->Object().SetActive(false);
    viewer->stencilMask->stencilValue = 1;
    viewer->ReplaceShaders();
    Frame();
    const Picture picture = Screen::Shot();
    EXPECT_TRUE(Green(picture.At(90, 45)));
    EXPECT_EQ(picture.At(110, 45), picture.At(199, 0));
}

} // namespace
