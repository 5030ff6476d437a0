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
#include "engine/draw/WindowPlace.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <csignal>
#include <cstdlib>
#include <optional>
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
PerRun<bool> isOnDesktop;                          // if false, no display limits the window's size
PerRun<std::pair<int, int>> given;                 // the size that the game last asked for
struct Placement {
    WindowPlace place;
    bool isMaximised;
    bool HasSizeOf(const Placement& other) const { // a maximised window gets its new size only a moment later
        if (isMaximised || other.isMaximised) return isMaximised == other.isMaximised;
        return std::pair(place.width, place.height) == std::pair(other.place.width, other.place.height);
    }
};
PerRun<Placement> beforeTurn, afterTurn; // the window's place when its orientation last changed

[[noreturn]] void Fail(const char* what) { throw std::runtime_error(std::string(what) + ": " + SDL_GetError()); }

/// The window's position. A window on the right is next to another player's window or, if the display has no room for
/// both, in the corner where most of it stays visible.
SDL_Point Corner(const Screen::Settings& settings) {
    constexpr int centered = SDL_WINDOWPOS_CENTERED, titleBar = 32;
    SDL_Rect free;
    if (settings.place == Screen::Settings::Place::Middle || SDL_GetDisplayUsableBounds(0, &free))
        return {centered, centered};
    const int top = free.y + std::clamp(free.h - settings.height, 0, titleBar);
    if (settings.place == Screen::Settings::Place::Left) return {free.x, top};
    if (free.w >= 2 * settings.width) return {free.x + free.w - settings.width, top};
    return {free.x + std::max(free.w - settings.width, titleBar),
            free.y + std::max(free.h - settings.height, titleBar * 2)};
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
        throw std::runtime_error("No display");
    DesktopWindow::EndWithDisplay();
    // Closing the terminal only asks the game to quit, as SIGTERM does with SDL. (With nohup it is ignored.)
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    const SDL_Point corner = Corner(settings);
    const auto create = [&](int depthSize, int stencilSize) {
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, depthSize);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, stencilSize);
        window = SDL_CreateWindow(settings.title.c_str(), corner.x, corner.y, settings.width, settings.height,
                                  SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (!window) Fail("No window");
        const SDL_GLContext context = SDL_GL_CreateContext(window);
        if (!context) Fail("No OpenGL ES 3");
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

// Window coordinates count from the top, and are in points on high-resolution displays.
Vector2 Pixel(int x, int y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const float scale = static_cast<float>(WindowPixels().first) / static_cast<float>(width);
    return {static_cast<float>(x) * scale, static_cast<float>(height - y) * scale};
}

/// The area of the desktop where the window's content may be, without the window's frame. Empty if no desktop limits
/// it.
std::optional<WindowPlace> Room() {
    SDL_Rect free;
    if (!*isOnDesktop || SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &free)) return std::nullopt;
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    return WindowPlace{free.x + left, free.y + top, free.w - left - right, free.h - top - bottom};
}

void Shape(int width, int height) {
    const auto room = Room();
    if (!room) return SDL_SetWindowSize(window, width, height);
    const bool isMaximised = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
    if (isMaximised) SDL_RestoreWindow(window); // a maximised window would keep its size
    int x = 0, y = 0;
    SDL_GetWindowPosition(window, &x, &y);
    const WindowPlace place = WindowPlace{x, y, width, height}.Within(*room);
    *given = {place.width, place.height};
    SDL_SetWindowSize(window, place.width, place.height);
    if (isMaximised || place.x != x || place.y != y) SDL_SetWindowPosition(window, place.x, place.y);
}

/// Whether the desktop has fitted the window from edge to edge, such as into half of the screen. The desktop would then
/// refuse a new size, but SDL would believe that the window has it.
bool IsHeld(int width, int height) {
    const auto room = Room();
    return room && (width >= room->width || height >= room->height) && std::pair(width, height) != *given;
}

// Only the game chooses between portrait and landscape. If the player resizes the window to the other one, it is
// changed back.
void KeepWayUp(int width, int height) {
    if (width != height && (height > width) != *isUpright && !IsHeld(width, height)) Shape(height, width);
}

void Handle(const SDL_Event& event) {
    constexpr int mouse = Touch::MouseId;
    using enum Touch::Phase;
    const auto finger = [&](Touch::Phase phase) {
        const SDL_TouchFingerEvent& e = event.tfinger;
        const auto [width, height] = WindowPixels();
        const Vector2 position{e.x * static_cast<float>(width), (1 - e.y) * static_cast<float>(height)};
        Input::Feed({static_cast<int>(e.fingerId), phase, position});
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
        if (event.window.event == SDL_WINDOWEVENT_RESIZED) KeepWayUp(event.window.data1, event.window.data2);
        // the release of a mouse button may go to another window
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
            int x = 0, y = 0;
            SDL_GetMouseState(&x, &y);
            Input::Feed({mouse, Canceled, Pixel(x, y)});
        }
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
            Input::Feed(
                {mouse, event.type == SDL_MOUSEBUTTONDOWN ? Began : Ended, Pixel(event.button.x, event.button.y)});
        return;
    case SDL_MOUSEWHEEL:
        return Input::Feed(Input::Wheel{event.wheel.preciseY, Pixel(event.wheel.mouseX, event.wheel.mouseY)});
    case SDL_MOUSEMOTION:
        if (event.motion.state & SDL_BUTTON_LMASK) Input::Feed({mouse, Moved, Pixel(event.motion.x, event.motion.y)});
        return;
    }
}

PerRun<int> frameRate; // 0: the rate of the display or, if it has none, about 60

/// Real time: the game's clock may be stopped, or run faster.
double SecondsPassed() {
    return static_cast<double>(SDL_GetPerformanceCounter()) / static_cast<double>(SDL_GetPerformanceFrequency());
}

/// If the window has the other orientation, the part that the game leaves free is black.
void DarkenRest() {
    const auto [width, height] = WindowPixels();
    const bool isAbove = height > Screen::Height();
    if (!isAbove && width <= Screen::Width()) return;
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glEnable(GL_SCISSOR_TEST);
    glScissor(isAbove ? 0 : Screen::Width(), isAbove ? Screen::Height() : 0, width, height);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
}

void Present() {
    static double last;
    if (!*open) return;
    if (ScreenPixels::AreInMemory())
        // in memory, nothing else tells the driver that a frame has ended, and it would keep all frames
        return glFinish();
    ScreenPixels::Show();
    DarkenRest();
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
    *isUpright = settings.height > settings.width;
    *isOnDesktop = settings.visible;
    *open = true;
    SDL_PumpEvents(); // from here on, the size of the window's frame is known
    Shape(settings.width, settings.height);
    if (std::exchange(*isScreenHooked, true)) return;
    Engine::OnInput().Add(nullptr, Poll);
    Engine::OnFrameEnd().Add(nullptr, Present);
}

bool Screen::IsOpen() { return *open; }
bool Screen::IsHidden() { return *open && (SDL_GetWindowFlags(window) & SDL_WINDOW_HIDDEN); }

/// In a window with the other orientation, the game uses the lower left part: a square or, in portrait mode, 3:4 as on
/// a tablet. On a wider screen, tall windows would lose their title and close button.
static std::pair<int, int> Size() {
    if (!*open) return *closedSize;
    const auto [width, height] = WindowPixels();
    if (!*isUpright) return {width, std::min(width, height)};
    return {std::min(width, *isOnDesktop ? height * 3 / 4 : height), height};
}

void Screen::Close() {
    *closedSize = Size();
    *open = false;
}

void Screen::Resize(int width, int height) {
    *closedSize = {width, height};
    *isUpright = height > width;
    if (*open) Shape(width, height);
}

static Placement CurrentPlacement() {
    if (!*open) return {{0, 0, closedSize->first, closedSize->second}, false};
    WindowPlace place{};
    SDL_GetWindowPosition(window, &place.x, &place.y);
    SDL_GetWindowSize(window, &place.width, &place.height);
    return {place, (SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED) != 0};
}

int Screen::Width() { return Size().first; }
int Screen::Height() { return Size().second; }
Rect Screen::SafeArea() { return {0, 0, static_cast<float>(Width()), static_cast<float>(Height())}; }

Screen::Orientation Screen::CurrentOrientation() {
    return *isUpright ? Orientation::Portrait : Orientation::LandscapeLeft;
}

void Screen::SetOrientation(Orientation wanted) {
    if (wanted == Orientation::Automatic) return;
    const bool upright = wanted == Orientation::Portrait;
    if (upright == *isUpright) return;
    const Placement now = CurrentPlacement(), before = *beforeTurn;
    const auto [x, y, width, height] = now.place;
    // nobody has resized the window since its last turn, so it gets its earlier place back: it may have shrunk and
    // moved to fit
    if (now.HasSizeOf(*afterTurn)) {
        if (before.isMaximised) SDL_MaximizeWindow(window);
        else if (!now.HasSizeOf(before)) {
            Resize(before.place.width, before.place.height);
            // whether the player has moved the window since its last turn
            const bool wasMoved = now.place != afterTurn->place;
            if (*open && !wasMoved) SDL_SetWindowPosition(window, before.place.x, before.place.y);
        }
    } else if ((height > width) != upright && (now.isMaximised || !IsHeld(width, height))) Resize(height, width);
    *beforeTurn = now;
    *afterTurn = CurrentPlacement();
    *isUpright = upright;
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
