#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

/// Opens the list of NPCs in a town, to which auto play can walk.
struct Game_Popup_NPC_Auto : ScreenRequest {
    Game_Popup_NPC_Auto() : ScreenRequest(UIScreen::GAME_POPUP_NPC_AUTO) {}
};
