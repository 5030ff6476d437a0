#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

/// Opens the window for finding friends among nearby players.
struct Window_Friend_UI_Bluetooth : ScreenRequest {
    Window_Friend_UI_Bluetooth() : ScreenRequest(UIScreen::GAME_POPUP_FRIEND_BLUETOOTH) {}
};
