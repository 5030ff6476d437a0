#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/MixedCall.h"
#include "engine/draw/Screen.h"
#include "engine/draw/ScreenPixels.h"
#include "engine/draw/SoftwareRendering.h"
#include "game/Window.h"
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <cstdlib>
#include <fstream>

namespace {

/// Plays in a real window, on a display that nobody sees. All other tests draw without one.
class DisplayTest : public FieldTest {
protected:
    static void SetUpTestSuite() {
        FILE* display = popen("exec setpriv --pdeathsig TERM Xvfb -displayfd 1 -screen 0 1280x720x24 2>/dev/null", "r");
        int number = -1;
        ASSERT_EQ(std::fscanf(display, "%d", &number), 1) << "no Xvfb";
        setenv("DISPLAY", (":" + std::to_string(number)).c_str(), true);
        setenv("SDL_VIDEODRIVER", "x11", true);
    }

    /// What the window shows after a frame in which no time passes.
    ::Picture Shown(bool onFastPath) {
        Frame();
        const bool canBeFast = SoftwareRendering::HasFastPath(); // false with other versions of Mesa
        EXPECT_EQ(ScreenPixels::HaveStencil(), !(onFastPath && canBeFast));
        ScreenPixels::NeedStencil(false); // so that the window's own pixels are read
        return Screen::Shot();
    }

    /// Draws the scene on the fast path of software rendering, then with a mask, which needs the slow path.
    void Compare(const std::string& scene) {
        SCOPED_TRACE(scene);
        Screen::Open({scene, Screen::Width(), Screen::Height()});
        MixedCall::MixAlways(false); // don't mix textures, as with software rendering
        Frame();
        const ::Picture fast = Shown(true);
        const auto cameras = Scene::FindAll<Camera>();
        const auto camera =
            *std::ranges::find_if(cameras, [](const auto& each) { return each->layerMask && !each->target; });
        const auto mask = SceneObject::Create("mask")->Add<MeshRenderer>();
        mask->mesh = std::make_shared<Mesh>();
        mask->mesh->SetVertices({{{}, {1, 0, 0}, {0, 1, 0}}});
        mask->mesh->SetTriangles({{0, 1, 2}});
        mask->SetSharedMaterial(std::make_shared<Material>("Hidden/StencilWriter"));
        mask->Object().SetPosition(camera->ScreenToWorld({640, 360}));
        mask->Object().layer = std::countr_zero(static_cast<unsigned>(camera->layerMask));
        const ::Picture slow = Shown(false);
        DestroyNow(Ref(&mask->Object()));
        MixedCall::MixAlways();
        Screen::Close();

        std::filesystem::create_directories("build/pictures");
        for (const auto& [picture, name] : {std::pair(&fast, scene), std::pair(&slow, scene + "_slow")})
            std::ofstream("build/pictures/display_" + name + ".png", std::ios::binary) << picture->ToPng(true);
        size_t colored = 0, different = 0;
        for (size_t i = 0; i < fast.pixels.size(); i++) {
            const Color32 a = fast.pixels[i], b = slow.pixels[i];
            colored += std::max({a.r, a.g, a.b}) > 40;
            different += std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)}) > 12;
        }
        EXPECT_GT(colored, fast.pixels.size() / 2);
        EXPECT_LT(different, fast.pixels.size() / 200);
    }
};

TEST_F(DisplayTest, FastSoftwareRenderingLooksTheSame) {
    Join(Veteran());
    Wait(6);
    Compare("town");
    Tap("Bag");
    Wait(1);
    Compare("bag");
}

TEST_F(DisplayTest, GameIsInTheMiddleOfATallWindow) {
    Join(Veteran());
    Screen::Open({"tall", 600, 400});
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 600, 700);
    for (int i = 0; i < 2; i++) Frame(); // the driver changes the size between two frames
    const ::Picture game = Screen::Shot();
    ::Picture window(600, 700);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glReadPixels(0, 0, window.width, window.height, GL_RGBA, GL_UNSIGNED_BYTE, window.pixels.data());
    Screen::Close();
    for (const int x : {0, 150, 300, 450, 599}) {
        EXPECT_EQ(window.At(x, 124), (Color32{0, 0, 0, 255}));
        EXPECT_EQ(window.At(x, 575), (Color32{0, 0, 0, 255}));
        for (const int y : {0, 225, 449}) EXPECT_EQ(window.At(x, y + 125), game.At(x, y)) << x << ", " << y;
    }
}

TEST_F(DisplayTest, FastSoftwareRenderingShowsAFightTheSame) {
    Hero hero = Veteran();
    hero.map = 102;
    Join(hero);
    std::deque<FieldBot> others;
    for (int i = 0; i < 9; i++)
        others.emplace_back(server, Hero{.name = "Bot" + std::to_string(i),
                                         .job = static_cast<uint8_t>(1 + i % 4),
                                         .map = 102,
                                         .x = 700 + i * 60,
                                         .y = 784});
    Wait(5);
    Tap("autoButton");
    Wait(3);
    Compare("fight");
}

} // namespace
