#include "engine/draw/DesktopWindow.h"

#include "engine/Engine.h"
#include "engine/Scene.h"
#include "engine/device/Preferences.h"

#include <SDL.h>
#include <cstdlib>
#include <dlfcn.h>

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

void DesktopWindow::EndWithDisplay() {
    // If SDL uses Xlib, it has loaded it by now. On Wayland nothing is needed: SDL asks the game to quit.
    const auto setHandler = reinterpret_cast<DisplayErrorHandler (*)(DisplayErrorHandler)>(
        dlsym(RTLD_DEFAULT, "XSetIOErrorHandler"));
    if (setHandler) setHandler(&SaveAndEnd);
}
