#pragma once
#include "user/chat/ChatData.h"

#include <deque>
#include <map>

/// All chat lines of this run, oldest first.
class ChatLists {
public:
    using Lines = std::deque<ChatLine>;
    Lines g_MainChatList;                        // everything except notices
    std::map<E_CHAT_TYPE, Lines> g_ChatDataList; // by kind
    Lines g_SaveChatList;                        // lines to be saved: guild chat and whispers
    // how many lines of g_SaveChatList were added in this run, not loaded from the device
    int m_nSaveChatCount = 0;

    void Add(const ChatLine& line);
    /// CHANNEL returns the main list.
    const Lines& GetChatDataList(E_CHAT_TYPE type) const;
};
