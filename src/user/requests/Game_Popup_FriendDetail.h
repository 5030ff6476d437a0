#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

#include <string>

/// Opens the public details of any player: look, equipment and stats.
///     Game_Popup_FriendDetail::Open(uid, cid, name);
struct Game_Popup_FriendDetail : UICreateData {
    enum class PopupType : int { Default = 0, Guild = 1, CurrPlayerCharacter = 2 };
    Game_Popup_FriendDetail(int uid, int cid, std::string charName, PopupType popupType)
        : uid(uid), cid(cid), charName(std::move(charName)), popupType(popupType) {}
    int uid, cid;
    std::string charName;
    PopupType popupType;

    static void Open(int uid, int cid, const std::string& name, PopupType popupType = PopupType::Default);
};
