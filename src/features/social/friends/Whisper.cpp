#include "features/social/friends/Whisper.h"

#include "game/chat/ChattingPopupUI.h"
#include "game/chat/OpenChatting.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/badges/InducingObject.h"

void Whisper(int cid, int uid, const std::string& name) {
    for (const UIControlType* type : {UIControlType::GAME_POPUP_CHATTING, UIControlType::PORTRAIT_CHATTING_POPUP_UI})
        if (const auto chat = As<ChatWindow>(OrvaneUIManager::FindUIControlByUIView(type)))
            return chat->SetWhisperChat({cid, uid, name});
    ScreenWrapper::RequestOpenChatting(
        std::make_shared<GamePopup_ChattingPopup_CreateData>(E_CHAT_TYPE::WHISPER, cid, uid, name));
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::CHAT);
}
