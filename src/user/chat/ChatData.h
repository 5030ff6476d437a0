#pragma once
#include "user/character/ChatText.h"
#include "user/chat/ChatSaveData.h"
#include "user/chat/DungeonPromoteData.h"

#include <memory>

class GSObject;
struct ItemGameData;
struct PetGameData;

enum class E_CHAT_STYLE_TYPE : int { CHAT = 0, PROMOTE = 1, DUNGEON_PROMOTE = 2 };

/// A line of the chat. It doesn't change after it has been added to the lists, as lists and windows share it.
/// `m_Data.m_strChat` is ready to be shown, with typed text escaped. Names are unchanged; ShownName makes them safe to
/// show.
struct ChatData {
    using Line = std::shared_ptr<ChatData>;

    static Line Said(int cid, const std::string& senderName, const std::string& text, E_CHAT_TYPE type,
                     const std::string& receiverName, int uid);
    static Line Received(const GSObject& message, E_CHAT_TYPE type);
    // makes the last address in the text a link
    static Line System(const std::string& text);
    // makes this address a link, unless it is empty
    static Line System(const std::string& text, const std::string& address);
    static Line Dropped(const GSObject& message); // a drop of an item or pet; null if the tables don't have it
    static Line Restored(const ChatSaveData& saved);
    static Line PartyPromotion(int cid, int uid, int partyId, const std::string& partyName,
                               const std::string& accountKey, const std::string& senderName, int memberCount);
    static Line DungeonPromotion(const DungeonPromoteData& promotion);

    ChatSaveData m_Data;
    E_CHAT_STYLE_TYPE m_eStyleType = E_CHAT_STYLE_TYPE::CHAT;
    std::string m_strTimeStamp; // " (9:05)"
    bool m_bLoadedChat = false; // loaded from the device, so not new
    bool isLuxuryMegaphone = false;
    bool isOfDungeon = false; // said in a dungeon

    // For a drop: the item or the pet, and whether it is a soul.
    const ItemGameData* m_Data_Item = nullptr;
    const PetGameData* m_Data_Pet = nullptr;
    bool isSoul = false;
    std::string m_strDropName() const;

    // For a line that invites players to a party or a dungeon.
    int m_nPartyId = 0, m_nPartyMemberCount = 0;
    std::string m_strPartyName, m_strAccountKey;
    DungeonPromoteData dungeonPromoteData;

    /// The part of the text that is a link: the dropped thing, the word for joining, or the address in a system line.
    struct Part {
        size_t at = 0, length = 0;
    } linkPart;
    std::string LinkText() const { return m_Data.m_strChat.substr(linkPart.at, linkPart.length); }

    bool m_bClientPlayer() const; // said by the hero
    bool IsNotice() const {       // whether no player has said this line
        return m_Data.m_eChatType == E_CHAT_TYPE::SYSTEM || m_Data.m_eChatType == E_CHAT_TYPE::DROP;
    }
    std::string m_strSenderName() const;
    void SetTimeStamp(); // sets the line's time to now
    void FindAddress();  // makes the last address in the text a link, as in a system line
    void SetLink(const std::string& address);
};
using ChatLine = ChatData::Line;
