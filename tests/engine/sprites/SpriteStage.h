#pragma once
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Json.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/ShaderDetail.h"
#include "engine/sprites/Kit2dSprite.h"

#include <gtest/gtest.h>
#include <random>

inline void PrintTo(const Color32& c, std::ostream* out) {
    *out << '(' << +c.r << ' ' << +c.g << ' ' << +c.b << ' ' << +c.a << ')';
}

/// Stops the clock. OpenScreen shows one layout pixel per screen pixel, with the origin in the centre.
struct SpriteStage : testing::Test {
    static constexpr Color32 red{255, 0, 0, 255}, green{0, 255, 0, 255}, white{}, black{0, 0, 0, 255};
    Engine engine;
    Ref<Camera> camera;
    std::shared_ptr<SpriteCollection> collection = NewCollection();

    SpriteStage() { Clock::Hold(); }

    /// "framed" (id 3) is 6 x 6 pixels: green inside a red border of 2. "white" (id 4) is 2 x 2.
    static std::shared_ptr<SpriteCollection> NewCollection() {
        Picture picture(8, 8, white);
        for (int y = 0; y < 6; y++)
            for (int x = 0; x < 6; x++) picture.At(x, y) = x / 2 == 1 && y / 2 == 1 ? green : red;
        const auto texture = std::make_shared<Texture>(picture);
        texture->smooth = false;
        const auto made = std::make_shared<SpriteCollection>("test", texture, PixelsPerUnit);
        made->Add({.name = "framed", .id = 3, .uv = {0, 0, 0.75f, 0.75f}, .size = {6, 6}, .border = {2, 2, 2, 2}});
        made->Add({.name = "white", .id = 4, .uv = {0.75f, 0.75f, 0.25f, 0.25f}, .size = {2, 2}});
        return made;
    }

    void OpenScreen(int width = 64, int height = 32) {
        Screen::Open({.width = width, .height = height, .visible = false});
        *ShaderDetail::Maximum = ShaderDetail::Plain; // no antialiasing, so each pixel has one of these colours
        camera = SceneObject::Create("camera")->Add<Camera>();
        camera->Object().SetLocalPosition({0, 0, -100});
        camera->orthographicSize = static_cast<float>(height) / 2 / PixelsPerUnit;
    }

    template <class T = Kit2dSprite>
    Ref<T> NewSprite(const char* name, Vector2 at = {}, Ref<SceneObject> parent = nullptr) {
        const auto sprite = SceneObject::Create(name, parent)->Add<T>();
        sprite->Object().SetLocalPosition({at.x / PixelsPerUnit, at.y / PixelsPerUnit, 0});
        sprite->SetSprite(collection, name);
        return sprite;
    }

    static Ref<SceneObject> Make(std::string_view json) {
        return Instantiate(BuildTemplate(Json::Parse(json), "made"));
    }

    /// Runs frames of 1/20 second.
    void Pass(float seconds) {
        for (long frames = std::lround(seconds * 20); frames > 0; frames--) {
            Clock::Advance(0.05);
            engine.Frame();
        }
    }

    /// Runs a frame and returns `count` of its pixels from x on: r, g, w, or . for black.
    std::string Row(int y, int x, int count) {
        engine.Frame();
        const Picture shot = Screen::Shot();
        std::string row;
        for (int i = 0; i < count; i++) {
            const Color32 pixel = shot.At(x + i + shot.width / 2, y + shot.height / 2);
            row += pixel == red ? 'r' : pixel == green ? 'g' : pixel == white ? 'w' : pixel == black ? '.' : '?';
        }
        return row;
    }
};
