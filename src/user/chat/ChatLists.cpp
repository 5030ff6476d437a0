#include "user/chat/ChatLists.h"

#include "ground/data/tables/constants/SocialValues.h"

#include <algorithm>

static bool IsKept(E_CHAT_TYPE type) { return type == E_CHAT_TYPE::GUILD || type == E_CHAT_TYPE::WHISPER; }

void ChatLists::Add(const ChatLine& line) {
    const E_CHAT_TYPE type = line->m_Data.m_eChatType;
    if (!line->IsNotice()) g_MainChatList.push_back(line);
    if (g_MainChatList.size() > Constants::D_CHAT_MAIN_LIST_MAX) g_MainChatList.pop_front();

    Lines& ofType = g_ChatDataList[type];
    if (ofType.size() > Constants::D_CHAT_SUB_LIST_MAX) {
        if (const auto kept = std::ranges::find(g_SaveChatList, ofType.front()); kept != g_SaveChatList.end())
            g_SaveChatList.erase(kept);
        ofType.pop_front();
    }
    ofType.push_back(line);
    if (!IsKept(type)) return;
    g_SaveChatList.push_back(line);
    m_nSaveChatCount += !line->m_bLoadedChat;
}

const ChatLists::Lines& ChatLists::GetChatDataList(E_CHAT_TYPE type) const {
    static const Lines none;
    if (type == E_CHAT_TYPE::CHANNEL) return g_MainChatList;
    const auto found = g_ChatDataList.find(type);
    return found == g_ChatDataList.end() ? none : found->second;
}
