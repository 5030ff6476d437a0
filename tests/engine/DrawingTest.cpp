#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Errors.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Jpeg.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/MixedCall.h"
#include "engine/draw/Screen.h"
#include "engine/draw/WebPicture.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <random>

namespace {

int Difference(Color32 a, Color32 b) {
    return std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)});
}

constexpr Color32 red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255}, black{0, 0, 0, 255};

/// A screen of 64 x 32 pixels that shows 64 x 32 world units around the origin.
struct DrawingTest : testing::Test {
    Engine engine;
    Ref<Camera> camera;
    std::shared_ptr<Material> plain = std::make_shared<Material>("Sprite");

    DrawingTest() {
        Screen::Open({.width = 64, .height = 32, .visible = false});
        camera = NewCamera("camera");
    }
    ~DrawingTest() override { MixedCall::MixAlways(); }
    Ref<Camera> NewCamera(const char* name) {
        auto made = SceneObject::Create(name)->Add<Camera>();
        made->Object().SetLocalPosition({0, 0, -10});
        made->orthographicSize = 16;
        return made;
    }
    /// A rectangle with its lower left corner at the position.
    Ref<MeshRenderer> Box(Vector3 position, Vector2 size, Color32 color) {
        auto box = SceneObject::Create("box")->Add<MeshRenderer>();
        box->Object().SetLocalPosition(position);
        box->mesh = std::make_shared<Mesh>();
        box->mesh->SetVertices({{{0, 0, 0}, {size.x, 0, 0}, {size.x, size.y, 0}, {0, size.y, 0}}});
        box->mesh->SetTextureCoordinates({{{0, 0}, {1, 0}, {1, 1}, {0, 1}}});
        box->mesh->SetColors(std::array{color, color, color, color});
        box->mesh->SetTriangles({{0, 1, 2, 2, 3, 0}});
        box->SetSharedMaterial(plain);
        return box;
    }
    Color32 PixelAt(int x, int y) { return Screen::Shot().At(x + 32, y + 16); }
};

} // namespace

std::ostream& operator<<(std::ostream& out, const Color32& c) {
    return out << '(' << +c.r << ' ' << +c.g << ' ' << +c.b << ' ' << +c.a << ')';
}

TEST_F(DrawingTest, NearerObjectsAreDrawnInFront) {
    Box({0, 0, 5 - 0.0001f}, {8, 8}, red);
    Box({0, 0, 5}, {8, 8}, green);
    auto front = Box({4, 4, 6}, {8, 8}, blue);
    engine.Frame();
    EXPECT_EQ(PixelAt(1, 1), red);
    EXPECT_EQ(PixelAt(5, 5), red);
    EXPECT_EQ(PixelAt(10, 10), blue);
    EXPECT_EQ(PixelAt(-1, -1), black);

    front->sortingOrder = 1; // takes precedence over depth
    engine.Frame();
    EXPECT_EQ(PixelAt(5, 5), blue);
}

TEST_F(DrawingTest, EachCameraDrawsItsLayersInItsViewport) {
    auto second = NewCamera("second");
    second->viewport = {0.5f, 0, 0.5f, 1};
    second->order = 1;
    second->background = Color32{0, 0, 255, 255};
    second->layerMask = 1 << 3;
    camera->layerMask = ~second->layerMask;
    Box({-32, -16, 0}, {64, 8}, red);
    Box({-32, 0, 0}, {64, 8}, green)->Object().layer = 3;
    engine.Frame();
    EXPECT_EQ(PixelAt(-1, -15), red);
    EXPECT_EQ(PixelAt(-1, 1), black);
    EXPECT_EQ(PixelAt(0, -15), blue);
    EXPECT_EQ(PixelAt(0, 1), green); // keeps its own aspect ratio, so the picture is squeezed

    second->clear = CameraClear::Nothing;
    second->order = -1; // the first camera draws over the second
    engine.Frame();
    EXPECT_EQ(PixelAt(0, 1), black);
    EXPECT_EQ(second->WorldToScreen({0, 0, 0}).x, 48);
    EXPECT_EQ(second->ScreenToWorld({48, 16}), Vector3(0, 0, -10));
}

TEST_F(DrawingTest, ShowsATextureDrawnByAnotherCamera) {
    auto inner = NewCamera("inner");
    inner->target = RenderTexture::Temporary(16, 16);
    inner->order = -1;
    inner->layerMask = 2;
    inner->background = Color32{0, 0, 0, 0};
    Box({0, 0, 0}, {16, 16}, red)->Object().layer = 1; // the upper right quarter of the texture
    auto shown = Box({0, 0, 0}, {16, 16}, {255, 255, 255, 255});
    shown->OwnMaterial()->SetMainTexture(inner->target);
    EXPECT_EQ(plain->MainTexture(), nullptr); // the shared material doesn't change
    camera->layerMask = 1;
    engine.Frame();
    EXPECT_EQ(PixelAt(9, 9), red);
    EXPECT_EQ(PixelAt(1, 9), black);
    EXPECT_EQ(inner->target->Pixels().At(9, 9), red);
    EXPECT_EQ(inner->target->Pixels().At(1, 1), Color32(0, 0, 0, 0));

    // The pool reuses a texture only when nobody holds it any more.
    const void* first = inner->target.get();
    EXPECT_NE(RenderTexture::Temporary(16, 16).get(), first);
    shown->OwnMaterial()->SetMainTexture(nullptr);
    inner->target = nullptr;
    EXPECT_EQ(RenderTexture::Temporary(16, 16).get(), first);
}

TEST_F(DrawingTest, StencilClipsToAMask) {
    auto mask = Box({0, 0, 0}, {4, 4}, red);
    mask->SetSharedMaterial(std::make_shared<Material>("Hidden/StencilWriter"));
    mask->SharedMaterial()->SetInt("_Stencil", 5);
    auto clipped = Box({0, 0, -1}, {8, 8}, green);
    clipped->SetSharedMaterial(std::make_shared<Material>("Orvane/Stencil/Sprite"));
    clipped->SharedMaterial()->SetInt("_Stencil", 5);
    engine.Frame();
    EXPECT_EQ(PixelAt(3, 3), green);
    EXPECT_EQ(PixelAt(4, 4), black);
    clipped->SharedMaterial()->SetInt("_Stencil", 4);
    engine.Frame();
    EXPECT_EQ(PixelAt(3, 3), black);
}

TEST_F(DrawingTest, NeighboursWithDifferentTexturesShareADrawCall) {
    const auto show = [&](int place, std::shared_ptr<Texture> texture, const char* shader) {
        const float x = static_cast<float>(place * 4);
        Box({x, 0, -0.01f * x}, {2, 2}, green)
            ->SetSharedMaterial(std::make_shared<Material>(shader, std::move(texture)));
    };
    for (int i = 0; i < 6; i++) show(i, std::make_shared<Texture>(Picture(1, 1, i % 2 ? Color32{} : black)), "Sprite");
    const auto font = std::make_shared<Texture>(1, 1, Texture::Format::Alpha);
    constexpr unsigned char covered = 255;
    font->Write(0, 0, 1, 1, &covered);
    show(6, font, "Text");
    engine.Frame();
    EXPECT_EQ(drawStats.drawCalls, 1);
    for (int i = 0; i < 7; i++) EXPECT_EQ(PixelAt(i * 4 + 1, 1), i % 2 || i == 6 ? green : black) << i;

    show(7, nullptr, "Sprite");
    show(-1, std::make_shared<Texture>(Picture(1, 1, Color32{})), "Sprite"); // with the eighth texture
    engine.Frame();
    EXPECT_EQ(drawStats.drawCalls, 2);
    for (const int i : {-1, 5, 6, 7}) EXPECT_EQ(PixelAt(i * 4 + 1, 1), green) << i;
}

TEST_F(DrawingTest, UploadsOnlyChanges) {
    std::vector<Ref<MeshRenderer>> boxes;
    for (int i = 0; i < 10; i++) boxes.push_back(Box({static_cast<float>(i * 3), 0, 0}, {2, 2}, red));
    engine.Frame();
    EXPECT_EQ(drawStats.drawCalls, 1);
    EXPECT_GT(drawStats.uploadedBytes, 0u);
    engine.Frame();
    EXPECT_EQ(drawStats.uploadedBytes, 0u);

    boxes[4]->mesh->SetColors(std::array{green, green, green, green});
    engine.Frame();
    EXPECT_EQ(drawStats.uploadedBytes, 4 * sizeof(Color32));
    EXPECT_EQ(PixelAt(13, 1), green);

    boxes[2]->Object().SetLocalPosition({6, 5, 0});
    engine.Frame();
    EXPECT_EQ(drawStats.uploadedBytes, 4 * sizeof(float) * 6);
    EXPECT_EQ(PixelAt(7, 6), red);
    EXPECT_EQ(PixelAt(7, 1), black);

    DestroyNow(boxes[0]);
    boxes[9]->Object().SetActive(false);
    engine.Frame();
    EXPECT_EQ(PixelAt(1, 1), black);
    EXPECT_EQ(PixelAt(4, 1), red);
    EXPECT_EQ(PixelAt(13, 1), green);
    EXPECT_EQ(PixelAt(28, 1), black);
}

TEST_F(DrawingTest, MaterialsAreLoadedFromFiles) {
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "materials";
    std::filesystem::create_directories(folder / "Pictures");
    WriteFile(folder / "Pictures/Halves.png", [] {
        Picture picture(2, 1, green);
        picture.At(1, 0) = blue;
        return picture.ToPng();
    }());
    WriteFile(folder / "Halves.material",
              R"({"shader": "Sprite", "queue": 3100, "_MainTex": "pictures/halves", "_Power": 2.5})");
    AppFolders::Set(folder);
    const auto material = Resources::Load<Material>("Halves");
    std::filesystem::remove_all(folder);
    ASSERT_TRUE(material);
    EXPECT_EQ(material->RenderQueue(), 3100);
    EXPECT_EQ(material->GetFloat("_Power"), 2.5f);
    material->MainTexture()->smooth = false;

    Box({0, 0, 0}, {8, 8}, {255, 255, 255, 255})->SetSharedMaterial(material);
    Box({0, 0, -1}, {8, 4}, red); // nearer, but in an earlier render queue
    engine.Frame();
    EXPECT_EQ(PixelAt(1, 1), green);
    EXPECT_EQ(PixelAt(7, 1), blue);
}

TEST_F(DrawingTest, HandlersCanChangeOrDestroyObjectsJustBeforeDrawing) {
    auto box = Box({0, 0, 0}, {8, 8}, red);
    auto last = NewCamera("last");
    last->order = 1;
    camera->BeforeDraw.Add(nullptr, [&] {
        box->Object().SetLocalPosition({8, 0, 0});
        DestroyNow(last);
    });
    last->BeforeDraw.Add(nullptr, [&] { ADD_FAILURE() << "drawn although it was destroyed"; });
    engine.Frame();
    EXPECT_EQ(PixelAt(1, 1), black);
    EXPECT_EQ(PixelAt(9, 1), red);
}

TEST_F(DrawingTest, SoftwareRenderingDrawsWithAllShadersOfSprites) {
    ::Picture picture(2, 1, {250, 120, 30, 255}), parts(2, 1, {200, 10, 90, 70});
    picture.At(1, 0) = {20, 200, 90, 100};
    parts.At(1, 0) = {40, 240, 250, 220};
    Box({-32, -16, 0}, {64, 32}, {90, 100, 110, 255});
    const auto box = Box({-16, -8, 5}, {32, 16}, {});
    for (const char* shader :
         {"Sprite", "Solid", "Scrolling", "Unlit/BlendVertexETC1", "Unlit/AdditiveETC1", "Particles/Additive"})
        for (const Color32 color : {Color32{255, 255, 255, 255}, Color32{250, 180, 90, 150}}) {
            const auto material = std::make_shared<Material>(shader, std::make_shared<Texture>(picture));
            material->SetTexture("_AlphaMap", std::make_shared<Texture>(parts));
            box->SetSharedMaterial(material);
            box->mesh->SetColors(std::array{color, color, color, color});
            MixedCall::MixAlways();
            engine.Frame();
            const ::Picture expected = Screen::Shot();
            MixedCall::MixAlways(false);
            engine.Frame();
            const ::Picture drawn = Screen::Shot();
            for (const int x : {0, 17, 24, 32, 40, 47}) {
                const Color32 a = drawn.At(x, 16), b = expected.At(x, 16);
                EXPECT_LE(Difference(a, b), 3) << shader << " at " << x << ": " << a << " instead of " << b;
            }
        }
}

TEST_F(DrawingTest, HiddenObjectsAreSkippedWithoutAVisibleDifference) {
    ::Picture hill(4, 8, {255, 255, 255, 255}); // with a transparent corner
    for (int y = 6; y < 8; y++)
        for (int x = 0; x < y - 4; x++) hill.At(x, y).a = 0;
    const auto apart =
        // the renderer doesn't know whether this texture hides anything behind it
        std::make_shared<Material>("Sprite", std::make_shared<Texture>(hill));
    const auto hiding = std::make_shared<Material>("Sprite", Texture::FromPng(hill.ToPng()));
    const auto second = NewCamera("second");
    second->clear = CameraClear::Stencil;
    second->order = 1;
    second->layerMask = 2;
    camera->layerMask = 1;
    MixedCall::MixAlways(false); // don't mix textures, as with software rendering
    std::mt19937 dice(59);
    const auto roll = [&](int least, int most) { return std::uniform_int_distribution(least, most)(dice); };
    for (int round = 0; round < 60; round++) {
        std::vector<Ref<MeshRenderer>> boxes;
        for (int i = 0; i < 12; i++) { // also at half pixels, and often as wide or high as the screen
            const Vector2 low{roll(0, 2) ? -32 : roll(-64, 64) / 2.f, roll(0, 1) ? -16 : roll(-32, 32) / 2.f};
            const Vector2 size{roll(0, 2) ? 64 : roll(1, 128) / 2.f, roll(1, 64) / 2.f};
            const auto part = [&] { return static_cast<unsigned char>(roll(0, 255)); };
            const Color32 color{part(), part(), part(), static_cast<unsigned char>(roll(0, 2) ? 255 : roll(0, 254))};
            boxes.push_back(Box({low.x, low.y, i * -0.5f}, size, color));
            boxes.back()->Object().layer = roll(0, 1);
            boxes.back()->Object().SetLocalScale({roll(0, 3) ? 1.f : -1.f, roll(0, 3) ? 1.f : -1.f, 1});
            boxes.back()->SetSharedMaterial(apart);
        }
        const auto show = [&](const std::shared_ptr<Material>& material) {
            for (const auto& each : boxes) each->SetSharedMaterial(material);
            engine.Frame();
            engine.Frame(); // the texture has now been loaded
            return Screen::Shot();
        };
        const auto endFrom = [&](size_t first) {
            for (; boxes.size() > first; boxes.pop_back()) DestroyNow(Ref(&boxes.back()->Object()));
        };
        ::Picture all = show(apart), now = show(hiding);
        for (const bool isFrontGone : {false, true}) {
            for (int y = 0; y < 32; y++)
                for (int x = 0; x < 64; x++)
                    ASSERT_LE(Difference(now.At(x, y), all.At(x, y)), 2) // rounded
                        << "round " << round << isFrontGone << ", at " << x << ' ' << y;
            endFrom(6); // boxes that were hidden by the removed ones must reappear
            engine.Frame();
            now = Screen::Shot();
            all = show(apart);
        }
        endFrom(0);
    }

    for (const int layer : {0, 1}) {
        const auto all = Box({-32, -16, 0}, {64, 32}, blue);
        all->SetSharedMaterial(std::make_shared<Material>("Solid"));
        all->Object().layer = layer;
    }
    engine.Frame();
    EXPECT_EQ(drawStats.drawCalls, 1); // from the second camera
}

TEST_F(DrawingTest, InvisibleTouchAreasArentDrawn) {
    Box({0, 0, 0}, {8, 8}, {255, 255, 255, 0});
    engine.Frame();
    EXPECT_EQ(drawStats.drawCalls, 0);
}

TEST(PictureTest, PngHoldsEveryPixel) {
    Picture picture(3, 2, {1, 2, 3, 4});
    picture.At(2, 1) = {250, 128, 0, 255};
    const std::string png = picture.ToPng();
    const Picture back = Picture::FromPng(png);
    EXPECT_EQ(back.width, 3);
    EXPECT_EQ(back.pixels, picture.pixels);
    EXPECT_THROW(Picture::FromPng(png.substr(0, png.size() / 2)), FormatError);
    EXPECT_THROW(Picture::FromPng("no picture"), FormatError);
}

TEST(PictureTest, LoadsPngAndJpegFromTheWeb) {
    const Picture red(16, 8, {250, 10, 10, 255});
    for (const std::string& file : {red.ToPng(), Jpeg::Encode(red)}) {
        const Picture shown = TextureFromWeb(file)->Pixels();
        EXPECT_EQ(shown.width, 16);
        EXPECT_NEAR(shown.At(5, 5).r, 250, 4);
    }
    for (const std::string file : {"<html>", "\xFF\xD8\xFF", ""}) EXPECT_THROW(TextureFromWeb(file), FormatError);
}

TEST_F(DrawingTest, DerivedShaderHasItsOwnDefaults) {
    const std::string folder = testing::TempDir() + "/shaders";
    std::filesystem::create_directories(folder + "/Shaders");
    WriteFile(folder + "/Shaders/Faint.glsl", "#pragma default _Alpha 0.5\n#pragma default _Glow 3\n");
    WriteFile(folder + "/Shaders/Fainter.glsl", "#pragma like Faint\n#pragma default _Alpha 0.25\n");
    AppFolders::Set(folder, "");
    EXPECT_EQ(Material("Fainter").GetFloat("_Alpha"), 0.25f);
    EXPECT_EQ(Material("Fainter").GetFloat("_Glow"), 3);

    WriteFile(folder + "/Shaders/Hen.glsl", "#pragma like Egg\n");
    WriteFile(folder + "/Shaders/Egg.glsl", "#pragma like Hen\n");
    ExpectError("Shaders/Hen.glsl is like itself");
    ExpectError("There is no shader Hen");
    EXPECT_TRUE(Shader::Find("Hen"));
    std::filesystem::remove_all(folder);
}

TEST_F(DrawingTest, LargePictureIsInMemoryOnlyWhileVisible) {
    constexpr size_t pixels = 600 * 600 * 4;
    static_assert(pixels > Texture::Large);
    const auto held = [] {
        size_t all = 0;
        for (const auto& [name, bytes] : Texture::Held()) all += name == "Large" ? bytes : 0;
        return all;
    };
    const auto untilItIsThere = [&] {
        engine.Frame();
        EXPECT_EQ(PixelAt(1, 1), black) << "a frame must not wait for a picture to load";
        while (drawStats.texturesToCome > 0) engine.Frame();
        EXPECT_EQ(PixelAt(1, 1), green);
        EXPECT_GE(held(), pixels);
    };
    const auto pass = [&](int seconds) {
        for (int i = 0; i < seconds; i++) {
            Clock::Advance(1);
            engine.Frame();
        }
    };
    Clock::Hold();
    Texture::KeepDecoded(false);
    const std::shared_ptr<Texture> texture = Texture::FromPng(Picture(600, 600, green).ToPng(), "Large");
    const auto box = Box({0, 0, 0}, {4, 4}, {255, 255, 255, 255});
    box->SetSharedMaterial(std::make_shared<Material>("Sprite", texture));
    EXPECT_LT(held(), pixels / 10);
    untilItIsThere();

    box->Object().SetLocalPosition({100, 0, 0}); // out of sight
    pass(15);
    EXPECT_GE(held(), pixels);
    box->Object().SetLocalPosition({});
    box->Object().SetActive(false);
    pass(15);
    EXPECT_LT(held(), pixels / 10);
    box->Object().SetActive(true);
    untilItIsThere();
    Texture::KeepDecoded();
}

TEST_F(DrawingTest, WritingOutsideATextureThrows) {
    const unsigned char bytes[16] = {1, 1, 1, 1};
    Texture texture(4, 4, Texture::Format::Alpha), loaded(Picture(4, 4));
    EXPECT_THROW(texture.Write(3, 3, 2, 2, bytes), OutOfRangeError);
    EXPECT_THROW(texture.Write(-1, 0, 2, 2, bytes), OutOfRangeError);
    EXPECT_THROW(texture.Grow(8, 2), OutOfRangeError);
    loaded.Bind(); // moves the pixels to the GPU
    EXPECT_THROW(loaded.Write(0, 0, 1, 1, bytes), OutOfRangeError);
}
