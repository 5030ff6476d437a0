#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

/// Opens the list of players who can be invited.
struct Game_Popup_Party_Invite : ScreenRequest {
    Game_Popup_Party_Invite() : ScreenRequest(UIScreen::GAME_POPUP_PARTY_INVITE) {}
};

/// Opens the list of parties that nearby players advertise.
struct Game_Popup_Party_Nearby : ScreenRequest {
    Game_Popup_Party_Nearby() : ScreenRequest(UIScreen::GAME_POPUP_PARTY_NEARBY) {}
};
