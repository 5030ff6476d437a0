#include "user/requests/Game_Popup_FriendDetail.h"

#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

void Game_Popup_FriendDetail::Open(int uid, int cid, const std::string& name, PopupType popupType) {
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_FRIEND_DETAIL,
                                   std::make_shared<Game_Popup_FriendDetail>(uid, cid, name, popupType));
}
