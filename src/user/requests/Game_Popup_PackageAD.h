#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

#include <functional>

/// Opens the advertising picture for packages. Nothing opens if there is none.
struct Game_Popup_PackageAD : ScreenRequest {
    explicit Game_Popup_PackageAD(std::function<void()> onClose)
        : ScreenRequest(UIScreen::GAME_POPUP_PACKAGEAD), onClose(std::move(onClose)) {}
    std::function<void()> onClose; // also called when a window opened from it closes
};
