#pragma once
#include "user/chat/ChatData.h"

#include <deque>
#include <map>

/// The latest chat lines, oldest first.
class ChatLists {
public:
    using Lines = std::deque<ChatLine>;
    Lines g_MainChatList;                        // everything except notices
    std::map<E_CHAT_TYPE, Lines> g_ChatDataList; // by kind
    Lines g_SaveChatList;                        // lines to be saved: guild chat and whispers
    // how many lines were added to g_SaveChatList in this run, not loaded from the device
    int m_nSaveChatCount = 0;

    void Add(const ChatLine& line);
    /// CHANNEL returns the main list.
    const Lines& GetChatDataList(E_CHAT_TYPE type) const;
};
