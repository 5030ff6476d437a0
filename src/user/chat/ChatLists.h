#pragma once
#include "user/chat/ChatData.h"

#include <deque>
#include <map>

/// The lines of a run, the oldest first.
class ChatLists {
public:
    using Lines = std::deque<ChatLine>;
    Lines g_MainChatList;                        // all but notices
    std::map<E_CHAT_TYPE, Lines> g_ChatDataList; // of each kind
    Lines g_SaveChatList;                        // what is worth keeping: the guild's and whispers
    int m_nSaveChatCount = 0;                    // of these, how many are new

    void Add(const ChatLine& line);
    /// CHANNEL gives the main list.
    const Lines& GetChatDataList(E_CHAT_TYPE type) const;
};
