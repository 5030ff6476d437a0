#include "engine/draw/Screen.h"

#include "engine/Engine.h"
#include "engine/PerRun.h"
#include "engine/device/Input.h"
#include "engine/device/KeyFinger.h"
#include "engine/device/OnScreenKeyboard.h"
#include "engine/draw/DesktopWindow.h"
#include "engine/draw/PreparedMemory.h"
#include "engine/draw/ScreenPixels.h"
#include "engine/draw/SoftwareRendering.h"
#include "engine/draw/WindowPlacement.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <csignal>
#include <cstdlib>
#include <stdexcept>

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#define WITHOUT_LEAK_CHECK __lsan::ScopedDisabler graphicsDriversKeepWhatTheyTake
#else
#define WITHOUT_LEAK_CHECK
#endif

namespace {

SDL_Window* window; // kept with its context until the process ends; each run resizes it
PerRun<bool> open, isScreenHooked;
PerRun<std::pair<int, int>> closedSize({1280, 720});
PerRun<bool> isUpright; // whether the game wants portrait mode
PerRun<bool> isTouchable(true);
PerRun<bool> isOnDesktop; // if false, the game chooses the screen's size, and fills all of it
PerRun<WindowPlacement> placement;

[[noreturn]] void Fail(const char* what) { throw std::runtime_error(std::string(what) + ": " + SDL_GetError()); }

/// The area of the desktop where the window's content may be, without the window's frame.
WindowPlace Room() {
    SDL_Rect free{0, 0, 1920, 1080};
    SDL_GetDisplayUsableBounds(window ? SDL_GetWindowDisplayIndex(window) : 0, &free);
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    return {free.x + left, free.y + top, free.w - left - right, free.h - top - bottom};
}

WindowPlace CurrentPlace() {
    WindowPlace place{};
    SDL_GetWindowPosition(window, &place.x, &place.y);
    SDL_GetWindowSize(window, &place.width, &place.height);
    return place;
}

WindowPlace FirstPlace(const Screen::Settings& settings) {
    *placement = WindowPlacement(settings, Room());
    return placement->wanted;
}

/// Asks the desktop to put the window there.
void Place(const WindowPlace& wanted) {
    const WindowPlace now = CurrentPlace();
    DesktopWindow::SetSize(wanted.width, wanted.height);
    if (wanted.x != now.x || wanted.y != now.y) SDL_SetWindowPosition(window, wanted.x, wanted.y);
}

void MakeWindow(const Screen::Settings& settings) {
    WITHOUT_LEAK_CHECK;
    if (!settings.visible) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    DesktopWindow::SetName(settings.title);
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // a click that activates the window also counts as a tap
    if (SDL_Init(SDL_INIT_VIDEO)) Fail("No display");
    if (settings.visible && ScreenPixels::AreInMemory() &&
        !std::getenv("SDL_VIDEODRIVER")) // if no display is found, SDL then draws without a window
        throw std::runtime_error("No display: start the game on a desktop, not over ssh. Without a display, you can save "
                                 "pictures:\n  ./play --shot title.png");
    DesktopWindow::EndWithDisplay();
    // Closing the terminal only asks the game to quit, as SIGTERM does with SDL. (With nohup it is ignored.)
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    const WindowPlace place =
        settings.visible ? FirstPlace(settings) : WindowPlace{0, 0, settings.width, settings.height};
    constexpr const char* noDriver =
        "The game needs a graphics driver for OpenGL ES 3, but there is none that works. To play without a graphics "
        "card, try:\n  LIBGL_ALWAYS_SOFTWARE=1 ./play\nReason";
    const auto create = [&](int depthSize, int stencilSize) {
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, depthSize);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, stencilSize);
        window = SDL_CreateWindow(settings.title.c_str(), place.x, place.y, place.width, place.height,
                                  SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        const SDL_GLContext context = window ? SDL_GL_CreateContext(window) : nullptr;
        if (!context) Fail(noDriver);
        return context;
    };
    const SDL_GLContext context = create(0, 0);
    // without the fast path, the window itself needs depth and stencil (ScreenPixels)
    if (SoftwareRendering::IsOn() && !SoftwareRendering::HasFastPath()) {
        SDL_GL_DeleteContext(context);
        SDL_DestroyWindow(window);
        create(24, 8);
    }
    SDL_GL_SetSwapInterval(1);
    SDL_StopTextInput(); // on a desktop, SDL starts with text input on
    if (SoftwareRendering::IsOn() && !ScreenPixels::AreInMemory()) PreparedMemory::Prepare();
}

std::pair<int, int> WindowPixels() {
    std::pair<int, int> size;
    SDL_GL_GetDrawableSize(window, &size.first, &size.second);
    return size;
}

/// A position in the game. Window coordinates count from the upper left corner, and are in points on high-resolution
/// displays.
Vector2 Pixel(float x, float y) {
    const WindowPlace now = CurrentPlace();
    const float scale = static_cast<float>(WindowPixels().first) / static_cast<float>(now.width);
    const Rect game = Screen::InWindow();
    return {x * scale - game.x, (static_cast<float>(now.height) - y) * scale - game.y};
}

/// A touch that begins beside the game has no effect.
void Feed(int id, Touch::Phase phase, Vector2 position) {
    const bool isInside = position.x >= 0 && position.x <= static_cast<float>(Screen::Width()) && position.y >= 0 &&
                          position.y <= static_cast<float>(Screen::Height());
    if (isInside || phase != Touch::Phase::Began) Input::Feed({id, phase, position});
}

/// Gives the window the place for the game's orientation.
void TurnWindow() {
    if (*isOnDesktop) Place(placement->Turn(*isUpright, CurrentPlace(), Room(), DesktopWindow::HasPosition()));
}

void Handle(const SDL_Event& event) {
    using enum Touch::Phase;
    const auto finger = [&](Touch::Phase phase) {
        const WindowPlace now = CurrentPlace();
        Feed(static_cast<int>(event.tfinger.fingerId), phase,
             Pixel(event.tfinger.x * static_cast<float>(now.width), event.tfinger.y * static_cast<float>(now.height)));
    };
    const auto mouse = [&](Touch::Phase phase, int x, int y) {
        Feed(Touch::MouseId, phase, Pixel(static_cast<float>(x), static_cast<float>(y)));
    };
    const bool isOfPlayer = event.type >= SDL_KEYDOWN && event.type < SDL_CLIPBOARDUPDATE;
    if (isOfPlayer && !*isTouchable) return;
    if (isOfPlayer && event.type < SDL_MOUSEMOTION) Input::Feed(Input::Key::Any);
    if (OnScreenKeyboard::Handle(event)) return;
    switch (event.type) {
    case SDL_QUIT: return Engine::Quit();
    case SDL_APP_DIDENTERBACKGROUND: return Engine::SetPaused(true);
    case SDL_APP_WILLENTERFOREGROUND: return Engine::SetPaused(false);
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) Engine::SetPaused(true);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) Engine::SetPaused(false);
        // the release of a finger or mouse button may go to another window
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Input::CancelTouches();
        // the game may have turned while the window was maximised
        if (event.window.event == SDL_WINDOWEVENT_RESTORED || event.window.event == SDL_WINDOWEVENT_RESIZED)
            TurnWindow();
        return;
    case SDL_KEYDOWN:
        if (!event.key.repeat && (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK))
            Input::Feed(Input::Key::Escape);
        [[fallthrough]];
    case SDL_KEYUP:
        if (!event.key.repeat)
            KeyFinger::Feed(SDL_GetScancodeName(event.key.keysym.scancode), event.type == SDL_KEYDOWN);
        return;
    case SDL_FINGERDOWN: return finger(Began);
    case SDL_FINGERMOTION: return finger(Moved);
    case SDL_FINGERUP: return finger(Ended);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            mouse(event.type == SDL_MOUSEBUTTONDOWN ? Began : Ended, event.button.x, event.button.y);
        return;
    case SDL_MOUSEWHEEL:
        return Input::Feed(Input::Wheel{event.wheel.preciseY, Pixel(static_cast<float>(event.wheel.mouseX),
                                                                    static_cast<float>(event.wheel.mouseY))});
    case SDL_MOUSEMOTION:
        if (event.motion.state & SDL_BUTTON_LMASK) mouse(Moved, event.motion.x, event.motion.y);
        return;
    }
}

PerRun<int> frameRate; // 0: the rate of the display or, if it has none, about 60

/// Real time: the game's clock may be stopped, or run faster.
double SecondsPassed() {
    return static_cast<double>(SDL_GetPerformanceCounter()) / static_cast<double>(SDL_GetPerformanceFrequency());
}

void Present() {
    static double last;
    if (!*open) return;
    if (ScreenPixels::AreInMemory())
        // in memory, nothing else tells the driver that a frame has ended, and it would keep all frames
        return glFinish();
    ScreenPixels::Show();
    SDL_GL_SwapWindow(window);
    const double rest = last + 1.0 / (*frameRate ? *frameRate : 62) - SecondsPassed();
    if (rest > 0) SDL_Delay(static_cast<Uint32>(rest * 1000));
    last = SecondsPassed();
}

/// An input method sends a finished syllable after the key that ended it, but in the same batch of events. This puts
/// the syllable before the key.
void PutSyllablesFirst(std::vector<SDL_Event>& events) {
    const auto composes = [](const SDL_Event& event) {
        return event.type == SDL_TEXTEDITING || event.type == SDL_TEXTEDITING_EXT;
    };
    // a key that the input method passes on arrives as a text of one byte
    const auto isOfMethod = [=](const SDL_Event& event) {
        return composes(event) || (event.type == SDL_TEXTINPUT && std::string_view(event.text.text).size() > 1);
    };
    if (std::ranges::any_of(events, composes)) std::ranges::stable_partition(events, isOfMethod);
}

void Poll() {
    std::vector<SDL_Event> events;
    for (SDL_Event event; SDL_PollEvent(&event);) events.push_back(event);
    PutSyllablesFirst(events);
    for (const SDL_Event& event : events) Handle(event);
}

} // namespace

void Screen::Open(const Settings& settings) {
    if (!window) MakeWindow(settings);
    else if (settings.visible) Place(FirstPlace(settings));
    else SDL_SetWindowSize(window, settings.width, settings.height);
    *isUpright = settings.height > settings.width;
    *isOnDesktop = settings.visible;
    *open = true;
    if (settings.visible) {
        SDL_PumpEvents(); // from here on, the size of the window's frame is known
        const WindowPlace visible = placement->wanted.Within(Room());
        if (visible != placement->wanted) Place(placement->wanted = visible);
    }
    if (std::exchange(*isScreenHooked, true)) return;
    Engine::OnInput().Add(nullptr, Poll);
    Engine::OnFrameEnd().Add(nullptr, Present);
}

bool Screen::IsOpen() { return *open; }
bool Screen::IsHidden() { return *open && (SDL_GetWindowFlags(window) & SDL_WINDOW_HIDDEN); }

void Screen::Close() {
    *closedSize = {Width(), Height()};
    *open = *isOnDesktop = false;
}

void Screen::Resize(int width, int height) {
    *closedSize = {width, height};
    *isUpright = height > width;
    if (*open) DesktopWindow::SetSize(width, height);
}

Rect Screen::InWindow() {
    const auto [width, height] = *open ? WindowPixels() : *closedSize;
    if (*isOnDesktop) return WindowPlacement::GameIn(width, height, *isUpright);
    return {0, 0, static_cast<float>(width), static_cast<float>(height)};
}

int Screen::Width() { return static_cast<int>(InWindow().width); }
int Screen::Height() { return static_cast<int>(InWindow().height); }
Rect Screen::SafeArea() { return {0, 0, InWindow().width, InWindow().height}; }

Screen::Orientation Screen::CurrentOrientation() {
    return *isUpright ? Orientation::Portrait : Orientation::LandscapeLeft;
}

void Screen::SetOrientation(Orientation wanted) {
    const bool upright = wanted == Orientation::Portrait;
    if (wanted == Orientation::Automatic || upright == *isUpright) return;
    if (!*isOnDesktop && (Height() > Width()) != upright) Resize(Height(), Width());
    *isUpright = upright;
    TurnWindow();
}

Picture Screen::Shot() {
    Picture picture(Width(), Height());
    if (!*open) return picture;
    glBindFramebuffer(GL_FRAMEBUFFER, ScreenPixels::Framebuffer());
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    for (Color32& pixel : picture.pixels) pixel.a = 255;
    return picture;
}

void Screen::SetFrameRate(int perSecond) {
    *frameRate = std::max(perSecond, 1);
    if (*open) SDL_GL_SetSwapInterval(0);
}

void Screen::SetTouchable(bool on) { *isTouchable = on; }
void Screen::KeepAwake() { SDL_DisableScreenSaver(); }
