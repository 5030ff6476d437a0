#pragma once
#include "engine/Vector.h"
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

class UserCharacterData;

/// Opens the popup with actions for another player.
struct GamePopup_PlayerTouch : ScreenRequest {
    GamePopup_PlayerTouch(Vector3 position, std::shared_ptr<UserCharacterData> character)
        : ScreenRequest(UIScreen::GAME_POPUP_PLAYER_TOUCH), position(position), character(std::move(character)) {}
    Vector3 position;
    std::shared_ptr<UserCharacterData> character;
};
