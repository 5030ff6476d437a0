#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

/// Opens the loading popup while a party is waited for.
struct CommonPopup_Loading_Party : UICreateData {
    CommonPopup_Loading_Party() : UICreateData(UIScreen::COMMON_POPUP_LOADING_PARTY) {}
};
