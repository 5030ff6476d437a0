/*
 * Carries what the two furniture upgrade popups need when they are opened: the furniture itself or
 * its serial number, and a callback for the opener.
 */
#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

#include <functional>
#include <memory>

class FurnitureInvenData;

/// Opens GAME_POPUP_HOUSING_FURNITURE_UPGRADE.
struct GamePopup_HousingUpgradeUI : UICreateData {
    std::shared_ptr<FurnitureInvenData> furnitureData;
    std::function<void()> onUpgradeStarted;
};

/// Opens GAME_POPUP_HOUSING_FURNITURE_UPGRADE_PROGRESS.
struct GamePopup_FurnitureUpgradeProgressUI : UICreateData {
    int64_t furnitureSeq = 0;
    std::function<void()> onUpgradePerformed;
};
