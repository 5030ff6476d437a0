/*
 * Holds saved chat lines and two signals as public members, so other code can fill the list and
 * subscribe directly. The methods are PENDING calls and touch none of these members.
 */
#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "features/chat/ChatData.h"

// Declaring the class is enough, as SetFixedNotiData takes it by reference and doesn't look
// inside.
class GSObject;

/// The chat's lines over the field.
class ChattingUI : public Component {
public:
    // Static, so a system message needs no ChattingUI at hand.
    static void AddSystemMsg(const std::string& text) { PENDING("the chat over the field"); }
    void SetActive(bool on) { PENDING("the chat over the field"); }
    int fixedNotiVersion = 0; // of the pinned notice
    std::vector<ChatSaveData> g_SaveChatList;
    Signal<const ChatData&> g_OnAddChatting;
    Signal<> g_OnStartPanalty; // who writes too much rests a while
    void Init() { PENDING("the chat over the field"); }
    void SetFixedNotiData(const GSObject& joinReply) { PENDING("the pinned notice"); }
    void AddChatDic(const ChatData& line) { PENDING("the chat over the field"); }
    bool IsBlackUser(const std::string& senderName, int cid) const { return PENDING("the chat's black list", false); }
    void LoadBlackList() { PENDING("the chat's black list"); }
};
