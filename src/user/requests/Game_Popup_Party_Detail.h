#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

#include <vector>

class Party;

enum class E_PARTY_DETAIL_POPUP_TYPE : int { PARTY_DETAIL = 0, PARTY_WORLDMAP = 1 };

/// Opens the party window or, from the world map, a list of the members who are on the given maps.
struct Game_Popup_Party_Detail : ScreenRequest {
    explicit Game_Popup_Party_Detail(std::shared_ptr<Party> party,
                                     E_PARTY_DETAIL_POPUP_TYPE type = E_PARTY_DETAIL_POPUP_TYPE::PARTY_DETAIL,
                                     std::vector<int> maps = {})
        : ScreenRequest(UIScreen::GAME_POPUP_PARTY_DETAIL), m_TargetParty(std::move(party)), m_ePopupType(type),
          m_nMapList(std::move(maps)) {}
    std::shared_ptr<Party> m_TargetParty;
    E_PARTY_DETAIL_POPUP_TYPE m_ePopupType;
    std::vector<int> m_nMapList; // map indexes
};
