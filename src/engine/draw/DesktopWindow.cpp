#include "engine/draw/DesktopWindow.h"

#include "engine/Engine.h"
#include "engine/Scene.h"
#include "engine/device/Preferences.h"

#include <cstdlib>
#include <dlfcn.h>

namespace {

using DisplayErrorHandler = int (*)(void* display);

/// Xlib calls exit if this returns, and that crashes while other threads run.
int SaveAndEnd(void*) {
    PlatformLog::Info("The display has gone");
    if (Engine::IsPlaying() && Engine::IsMainThread()) {
        Scene::Call(Moment::Quit);
        Engine::OnSuspend()();
        Preferences::Save(); // last, as the others may save into them
    }
    std::_Exit(EXIT_SUCCESS);
}

} // namespace

void DesktopWindow::EndWithDisplay() {
    // SDL has loaded Xlib if it uses it. On Wayland it asks the game to quit.
    const auto setHandler = reinterpret_cast<DisplayErrorHandler (*)(DisplayErrorHandler)>(
        dlsym(RTLD_DEFAULT, "XSetIOErrorHandler"));
    if (setHandler) setHandler(&SaveAndEnd);
}
