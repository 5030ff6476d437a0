#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

/// Opens the loading popup while a party is waited for.
struct CommonPopup_Loading_Party : ScreenRequest {
    CommonPopup_Loading_Party() : ScreenRequest(UIScreen::COMMON_POPUP_LOADING_PARTY) {}
};
