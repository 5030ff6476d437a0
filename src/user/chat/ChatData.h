#pragma once
#include "user/character/ChatText.h"
#include "user/chat/ChatSaveData.h"
#include "user/chat/DungeonPromoteData.h"

#include <memory>

class GSObject;
struct ItemGameData;
struct PetGameData;

enum class E_CHAT_STYLE_TYPE : int { CHAT = 0, PROMOTE = 1, DUNGEON_PROMOTE = 2 };

/// A line of the chat. It stays as it is once it is filed: lists and windows share it.
/// `m_Data.m_strChat` is ready to be shown, what a player typed escaped. Names are kept as they came; ShownName makes
/// one presentable.
struct ChatData {
    using Line = std::shared_ptr<ChatData>;

    static Line Said(int cid, const std::string& senderName, const std::string& text, E_CHAT_TYPE type,
                     const std::string& receiverName, int uid);
    static Line Received(const GSObject& message, E_CHAT_TYPE type);
    static Line System(const std::string& text);                             // the last address in it becomes its link
    static Line System(const std::string& text, const std::string& address); // only this one does, if any
    static Line Dropped(const GSObject& message);                            // null for what the tables don't know
    static Line Restored(const ChatSaveData& saved);
    static Line PartyPromotion(int cid, int uid, int partyId, const std::string& partyName,
                               const std::string& accountKey, const std::string& senderName, int memberCount);
    static Line DungeonPromotion(const DungeonPromoteData& promotion);

    ChatSaveData m_Data;
    E_CHAT_STYLE_TYPE m_eStyleType = E_CHAT_STYLE_TYPE::CHAT;
    std::string m_strTimeStamp; // " (9:05)"
    bool m_bLoadedChat = false; // it was restored: it isn't new
    bool isLuxuryMegaphone = false;
    bool isOfDungeon = false; // it was said in one

    // Of a drop: one of them, and whether it is a soul.
    const ItemGameData* m_Data_Item = nullptr;
    const PetGameData* m_Data_Pet = nullptr;
    bool isSoul = false;
    std::string m_strDropName() const;

    // Of a line that promotes a party, or a dungeon's.
    int m_nPartyId = 0, m_nPartyMemberCount = 0;
    std::string m_strPartyName, m_strAccountKey;
    DungeonPromoteData dungeonPromoteData;

    /// The part of the text that leads somewhere: what was dropped, the word that joins, a system line's address.
    struct Part {
        size_t at = 0, length = 0;
    } linkPart;
    std::string LinkText() const { return m_Data.m_strChat.substr(linkPart.at, linkPart.length); }

    bool m_bClientPlayer() const; // the own character's
    bool IsNotice() const {       // no player has said it
        return m_Data.m_eChatType == E_CHAT_TYPE::SYSTEM || m_Data.m_eChatType == E_CHAT_TYPE::DROP;
    }
    std::string m_strSenderName() const;
    void SetTimeStamp(); // now
    void FindAddress();  // as in a system line
    void SetLink(const std::string& address);
};
using ChatLine = ChatData::Line;
