#pragma once
#include "engine/Pending.h"

#include <string>

/// What can be seen of any player: looks, equipment and stats.
class FriendDetailPopup {
public:
    enum class PopupType : int { Default = 0, Guild = 1, CurrPlayerCharacter = 2 };
    static void DetailPopup(int uid, int cid, const std::string& name, PopupType popupType) {
        PENDING("the details of a player");
    }
};
