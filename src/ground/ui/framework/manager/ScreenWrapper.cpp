#include "ground/ui/framework/manager/ScreenWrapper.h"

#include "engine/PerRun.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"

namespace ScreenWrapper {

using enum ScreenMode;

namespace {

struct State {
    ScreenMode mode = Landscape;
    int landWidth = 0, landHeight = 0;
    Rect safeArea;
    bool needRefresh = false, isSafeAreaDevice = false;
    Signal<Rect, Rect, ScreenMode> onScreenChangedEvents;
};
PerRun<State> state;

void TakeSides() {
    const int longer = std::max(Screen::Width(), Screen::Height()),
              shorter = std::min(Screen::Width(), Screen::Height());
    if (longer != state->landWidth || shorter != state->landHeight) UpdateInfo();
    state->landWidth = longer;
    state->landHeight = shorter;
}

} // namespace

void Init() {
    TakeSides();
    state->safeArea = CurPixelRect();
    state->mode = Landscape;
    Screen::SetOrientation(Screen::Orientation::Automatic);
    UpdateInfo();
}

void ForceUpdate() { Init(); }
void UpdateInfo() { state->needRefresh = true; }

ScreenMode CurScreenMode() { return state->mode; }

Rect CurPixelRect() { return {0, 0, static_cast<float>(state->landWidth), static_cast<float>(state->landHeight)}; }

Rect CurResolution() {
    const Rect lying = CurPixelRect();
    return state->mode == Landscape ? lying : Rect{0, 0, lying.height, lying.width};
}

void SetMode(ScreenMode screenMode) {
    if (screenMode == state->mode) return;
    if (state->mode == PortraitFolded) CommonUtil::CloseUIByType(UIControlType::PORTRAIT_CHATTING_POPUP_UI);
    const bool upright = Screen::CurrentOrientation() == Screen::Orientation::Portrait;
    if (screenMode == Landscape) {
        if (upright) Screen::SetOrientation(Screen::Orientation::LandscapeLeft);
        Screen::SetOrientation(Screen::Orientation::Automatic);
    } else if (!upright) Screen::SetOrientation(Screen::Orientation::Portrait);
    state->mode = screenMode;
    UpdateInfo();
}

Signal<Rect, Rect, ScreenMode>& OnScreenChanged() { return state->onScreenChangedEvents; }

ScreenInfo GetScreenInfo() {
    return {state->landWidth, state->landHeight, Screen::CurrentOrientation(), state->safeArea};
}

bool IsAssumedToBeSafeAreaRes() {
    const auto [shorter, longer] = std::minmax(state->safeArea.width, state->safeArea.height);
    return std::abs(longer - CurPixelRect().width) > 0.0001f || std::abs(shorter - CurPixelRect().height) > 0.0001f;
}

void CheckIfDeviceHasSafeArea() { state->isSafeAreaDevice |= IsAssumedToBeSafeAreaRes(); }

void OnPortraitChattingDestoryed() {
    if (state->mode == PortraitFolded) SetMode(Portrait);
}

void Update() {
    TakeSides(); // on a desktop the window can be resized
    if (!state->needRefresh) return;
    state->safeArea = CurResolution();
    if (state->isSafeAreaDevice && !IsAssumedToBeSafeAreaRes()) return;
    state->needRefresh = false;
    state->onScreenChangedEvents(CurResolution(), state->safeArea, state->mode);
}

} // namespace ScreenWrapper
