#include "engine/draw/DesktopWindow.h"

#include "engine/Engine.h"
#include "engine/Scene.h"
#include "engine/device/Preferences.h"

#include <SDL.h>
#include <cstdlib>
#include <dlfcn.h>

#define SDL_PROTOTYPES_ONLY 1 // the rest needs X11's headers, which define macros such as None
#include <SDL_syswm.h>

/// What SDL_GetWindowWMInfo tells about a window on X11.
struct SDL_SysWMinfo {
    static constexpr int X11 = 2;
    SDL_version version;
    int system;
    void* display;
    unsigned long window;
    char rest[64];
};

namespace {

using DisplayErrorHandler = int (*)(void* display);

/// Called when the connection to the display is lost. If this returned, Xlib would call exit, which crashes while other
/// threads are running.
int SaveAndEnd(void*) {
    PlatformLog::Info("The display has gone");
    if (Engine::IsPlaying() && Engine::IsMainThread()) {
        Scene::Call(Moment::Quit);
        Engine::OnSuspend()();
        Preferences::Save(); // last, as the other handlers may change preferences
    }
    std::_Exit(EXIT_SUCCESS);
}

/// Null if SDL doesn't use X11. Otherwise it has loaded the library by now.
template <class Function>
Function* FromX11(const char* name) {
    return reinterpret_cast<Function*>(dlsym(RTLD_DEFAULT, name));
}

/// The window's size in pixels. On X11, SDL itself believes that a window has every size it was asked for.
std::pair<int, int> RealSize(SDL_Window* window) {
    using GetGeometry = int(void* display, unsigned long window, unsigned long* root, int* x, int* y, unsigned* width,
                            unsigned* height, unsigned* border, unsigned* depth);
    const auto getGeometry = FromX11<GetGeometry>("XGetGeometry");
    SDL_SysWMinfo info{};
    SDL_VERSION(&info.version);
    if (getGeometry && SDL_GetWindowWMInfo(window, &info) && info.system == SDL_SysWMinfo::X11) {
        unsigned long root;
        int x, y;
        unsigned width = 0, height = 0, border, depth;
        getGeometry(info.display, info.window, &root, &x, &y, &width, &height, &border, &depth);
        return {width, height};
    }
    std::pair<int, int> size;
    SDL_GL_GetDrawableSize(window, &size.first, &size.second);
    return size;
}

} // namespace

void DesktopWindow::SetName(const std::string& name) {
    SDL_SetHint(SDL_HINT_APP_NAME, name.c_str());
    // SDL and PulseAudio read these variables. Without them, the desktop shows the program's file name.
    const std::pair<const char*, const char*> variables[] = {
        {"SDL_VIDEO_X11_WMCLASS", name.c_str()},
        {"SDL_VIDEO_WAYLAND_WMCLASS", name.c_str()},
        {"PULSE_PROP_OVERRIDE_application.name", name.c_str()},
        {"PULSE_PROP_application.icon_name", "applications-games"},
    };
    for (const auto& [variable, value] : variables) setenv(variable, value, false);
}

void DesktopWindow::SetIcon(const Picture& icon) {
    std::vector<Color32> pixels; // rows from the top down
    for (int y = icon.height; y--;) pixels.insert(pixels.end(), &icon.At(0, y), &icon.At(0, y) + icon.width);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), icon.width, icon.height, 32,
                                                              icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(SDL_GL_GetCurrentWindow(), surface);
    SDL_FreeSurface(surface);
}

bool DesktopWindow::HasPosition() { return std::string_view(SDL_GetCurrentVideoDriver()) != "wayland"; }

void DesktopWindow::SetSize(int width, int height) {
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    int oldWidth = 0, oldHeight = 0;
    SDL_GetWindowSize(window, &oldWidth, &oldHeight);
    if (width == oldWidth && height == oldHeight) return;
    const auto before = RealSize(window);
    const auto hasChanged = [&] { return RealSize(window) != before; };
    SDL_SetWindowSize(window, width, height);
    // SDL waits for 0.1 seconds, but a busy desktop may need longer
    for (int i = 0; i < 20 && !hasChanged(); i++) SDL_Delay(20);
    if (!hasChanged()) SDL_SetWindowSize(window, oldWidth, oldHeight); // the desktop has refused it
}

void DesktopWindow::EndWithDisplay() {
    // On Wayland nothing is needed: SDL asks the game to quit.
    const auto setHandler = FromX11<DisplayErrorHandler(DisplayErrorHandler)>("XSetIOErrorHandler");
    if (setHandler) setHandler(&SaveAndEnd);
}
