#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

/// Asks for the list of what a party dungeon may give.
struct Game_Popup_DungeonReward : UICreateData {
    explicit Game_Popup_DungeonReward(int dungeonID)
        : UICreateData(UIScreen::GAME_POPUP_DUNGEON_REWARD), dungeonID(dungeonID) {}
    int dungeonID;
};
