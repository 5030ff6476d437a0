#pragma once
#include "features/chat/ChatSaveData.h"

enum class E_CHAT_STYLE_TYPE : int { CHAT = 0, PROMOTE = 1, DUNGEON_PROMOTE = 2 };

/// A line of the chat.
struct ChatData {
    ChatSaveData m_Data;
    E_CHAT_STYLE_TYPE m_eStyleType = E_CHAT_STYLE_TYPE::CHAT;
    bool isLuxuryMegaphone = false;

    // Of a line that promotes a party.
    int m_nPartyId = 0, m_nPartyMemberCount = 0;
    std::string m_strPartyName, m_strAccountKey;
};
