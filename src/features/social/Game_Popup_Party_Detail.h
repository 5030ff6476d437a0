#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

#include <vector>

struct Party;

enum class E_PARTY_DETAIL_POPUP_TYPE : int { PARTY_DETAIL = 0, PARTY_WORLDMAP = 1 };

struct Game_Popup_Party_Detail : UICreateData {
    Game_Popup_Party_Detail(std::shared_ptr<Party> party, E_PARTY_DETAIL_POPUP_TYPE type, std::vector<int> mapIndexes)
        : UICreateData(UIScreen::GAME_POPUP_PARTY_DETAIL), party(party), type(type), mapIndexes(mapIndexes) {}
    std::shared_ptr<Party> party;
    E_PARTY_DETAIL_POPUP_TYPE type;
    std::vector<int> mapIndexes; // only the members who are there
};
