#include "engine/Engine.h"
#include "engine/device/Input.h"
#include "engine/device/OnScreenKeyboard.h"
#include "engine/draw/Screen.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace {

struct InputTest : testing::Test {
    Engine engine;
    InputTest() { Screen::Open({.width = 200, .height = 100, .visible = false}); }

    static void Finger(Uint32 type, int id, float x, float y) { // x and y: 0 to 1, from the upper left corner
        SDL_Event event{};
        event.tfinger.type = type;
        event.tfinger.fingerId = id;
        event.tfinger.x = x;
        event.tfinger.y = y;
        SDL_PushEvent(&event);
    }
    /// Runs a frame and returns its touches, as "id phase x,y" for each finger.
    std::string Frame() {
        engine.Frame();
        std::string seen;
        for (const Touch& touch : Input::Touches())
            seen += std::to_string(touch.id) + " " + "BMSEC"[static_cast<int>(touch.phase)] + " " +
                    std::to_string(static_cast<int>(touch.position.x)) + "," +
                    std::to_string(static_cast<int>(touch.position.y)) + " ";
        return seen;
    }
};

} // namespace

TEST_F(InputTest, FollowsEachFinger) {
    Frame();
    Finger(SDL_FINGERDOWN, 1, 0.5f, 0.25f);
    EXPECT_EQ(Frame(), "1 B 100,75 ");
    Finger(SDL_FINGERDOWN, 2, 0, 0);
    EXPECT_EQ(Frame(), "1 S 100,75 2 B 0,100 ");
    Finger(SDL_FINGERMOTION, 1, 0.25f, 0.25f);
    Finger(SDL_FINGERUP, 2, 0, 0);
    EXPECT_EQ(Frame(), "1 M 50,75 2 E 0,100 ");
    EXPECT_EQ(Frame(), "1 S 50,75 ");
}

TEST_F(InputTest, QuickTapReportsItsStartAndEndInSeparateFrames) {
    Frame();
    for (int tap = 0; tap < 2; tap++) {
        Finger(SDL_FINGERDOWN, 1, 0, 1);
        Finger(SDL_FINGERUP, 1, 0, 1);
    }
    EXPECT_EQ(Frame(), "1 B 0,0 ");
    EXPECT_EQ(Frame(), "1 E 0,0 ");
    EXPECT_EQ(Frame(), "1 B 0,0 ");
    EXPECT_EQ(Frame(), "1 E 0,0 ");
    EXPECT_EQ(Frame(), "");
}

TEST_F(InputTest, QuickDragStartsWhereTheFingerTouchedFirst) {
    Frame();
    Finger(SDL_FINGERDOWN, 1, 0, 1);
    Finger(SDL_FINGERMOTION, 1, 0.25f, 1);
    Finger(SDL_FINGERMOTION, 1, 0.5f, 1);
    Finger(SDL_FINGERUP, 1, 0.5f, 1);
    EXPECT_EQ(Frame(), "1 B 0,0 ");
    EXPECT_EQ(Frame(), "1 M 100,0 ");
    EXPECT_EQ(Frame(), "1 E 100,0 ");
}

TEST_F(InputTest, BackKeyIsEscapeForOneFrame) {
    Frame();
    SDL_Event event{};
    event.key.type = SDL_KEYDOWN;
    event.key.keysym.sym = SDLK_AC_BACK;
    SDL_PushEvent(&event);
    Frame();
    EXPECT_TRUE(Input::KeyDown(Input::Key::Escape));
    Frame();
    EXPECT_FALSE(Input::KeyDown(Input::Key::Escape));

    event.key.keysym.sym = SDLK_a;
    SDL_PushEvent(&event);
    Frame();
    EXPECT_TRUE(Input::KeyDown(Input::Key::Any));
    EXPECT_FALSE(Input::KeyDown(Input::Key::Escape));
}

TEST_F(InputTest, PasswordKeyboardHidesUnfinishedSyllables) {
    for (const bool secure : {false, true}) {
        const auto keyboard = OnScreenKeyboard::Open("a", {}, secure);
        OnScreenKeyboard::Compose("ko");
        EXPECT_EQ(keyboard->Text(), secure ? "a" : "ako");
        OnScreenKeyboard::Type("k");
        EXPECT_EQ(keyboard->Text(), "ak");
    }
}

TEST_F(InputTest, ClosingTheWindowQuits) {
    SDL_Event event{};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
    Frame();
    EXPECT_TRUE(Engine::QuitAsked());
}

TEST_F(InputTest, GameFitsIntoAnyWindowOfADesktop) {
    Screen::Open({.width = 400, .height = 200}); // on a desktop of 1024 x 768
    SDL_Window* window = SDL_GetWindowFromID(1);
    const auto size = [] { return std::pair(Screen::Width(), Screen::Height()); };
    Frame();
    SDL_SetWindowSize(window, 64, 88);
    EXPECT_EQ(size(), std::pair(64, 48));
    Finger(SDL_FINGERDOWN, 1, 0.5f, 0.5f);
    Finger(SDL_FINGERDOWN, 2, 0.5f, 0.1f); // beside the game
    EXPECT_EQ(Frame(), "1 B 32,24 ");
    SDL_SetWindowSize(window, 1024, 768); // maximised
    Screen::SetOrientation(Screen::Orientation::Portrait);
    EXPECT_EQ(size(), std::pair(576, 768));
    SDL_SetWindowSize(window, 400, 200); // no longer maximised
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_RESIZED;
    SDL_PushEvent(&event);
    Frame();
    EXPECT_EQ(size(), std::pair(200, 400));
}

TEST_F(InputTest, TouchesEndWhenAnotherWindowGetsFocus) {
    Frame();
    Finger(SDL_FINGERDOWN, 1, 0.5f, 0.5f);
    SDL_Event event{};
    event.type = SDL_MOUSEBUTTONDOWN;
    event.button.button = SDL_BUTTON_LEFT;
    SDL_PushEvent(&event);
    EXPECT_EQ(Frame(), "1 B 100,50 9999 B 0,100 ");
    event = {};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&event);
    EXPECT_EQ(Frame(), "1 C 100,50 9999 C 0,100 ");
    EXPECT_EQ(Frame(), "");
}
