#include "ground/ui/framework/manager/SafeArea.h"

#include "engine/PerRun.h"
#include "engine/draw/Screen.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"

#include <mutex>

COMPONENT(AndroidSafeArea);

namespace {

struct Told {
    WindowInsetsListener::Insets insets;
    int width = 0, height = 0;
};
PerRun<Told> told;
std::mutex m_safeInsetLock;

Told Latest() {
    const std::lock_guard lock(m_safeInsetLock);
    return *told;
}

} // namespace

void WindowInsetsListener::SetInsets(Insets insets, int displayWidth, int displayHeight) {
    const std::lock_guard lock(m_safeInsetLock);
    *told = {insets, displayWidth, displayHeight};
}

WindowInsetsListener::Insets WindowInsetsListener::SafeInset() { return Latest().insets; }

bool& AndroidSafeArea::m_insetsListenerInstalled() {
    static PerRun<bool> installed;
    return *installed;
}

Rect iOSSafeAreaImpl::GetSafeArea() const {
    return {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

Rect AndroidSafeAreaImpl::GetSafeArea() const {
    const auto [insets, width, height] = Latest();
    if (!AndroidSafeArea::m_insetsListenerInstalled() || width <= 0 || height <= 0)
        return ScreenWrapper::CurResolution();
    const auto scaled = [](int pixels, int screen, int display) {
        return static_cast<float>(pixels) * static_cast<float>(screen) / static_cast<float>(display);
    };
    const auto across = [&](int pixels) { return scaled(pixels, Screen::Width(), width); };
    const auto up = [&](int pixels) { return scaled(pixels, Screen::Height(), height); };
    return {std::nearbyint(across(insets.left)), std::nearbyint(up(insets.bottom)),
            std::nearbyint(across(width - insets.left - insets.right)),
            std::nearbyint(up(height - insets.top - insets.bottom))};
}
