#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

#include <functional>

/// Opens the picture that advertises packages; where there is none, nothing opens.
struct Game_Popup_PackageAD : ScreenRequest {
    explicit Game_Popup_PackageAD(std::function<void()> onClose)
        : ScreenRequest(UIScreen::GAME_POPUP_PACKAGEAD), onClose(std::move(onClose)) {}
    std::function<void()> onClose; // also when the window that it led to closes
};
