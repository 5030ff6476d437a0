#pragma once
#include <string>

enum class E_CHAT_TYPE : int {
    CHANNEL = 0, GUILD = 1, WHISPER = 2, LOCAL = 3, SYSTEM = 4, DROP = 5, PARTY = 6, MEGAPHONE = 7,
};

/// A chat line as stored on the device.
struct ChatSaveData {
    int m_nUid = 0, m_nCid = 0;
    std::string senderName, m_strReceiverName, shortReceiverName, m_strChat;
    E_CHAT_TYPE m_eChatType = E_CHAT_TYPE::CHANNEL;
    bool operator==(const ChatSaveData&) const = default;
};
