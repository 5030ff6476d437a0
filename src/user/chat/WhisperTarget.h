#pragma once
#include "engine/Text.h"
#include "ground/ui/framework/manager/UICreateData.h"
#include "user/chat/ChatSaveData.h"

/// Opens the chat window for a whisper to this player. Without a player, the last tab is open. There is a window for
/// landscape and one for portrait mode:
///     ScreenWrapper::RequestOpenChatting(std::make_shared<GamePopup_ChattingPopup_CreateData>(WHISPER, cid, uid,
///     name));
struct GamePopup_ChattingPopup_CreateData : UICreateData {
    GamePopup_ChattingPopup_CreateData(E_CHAT_TYPE chatType, int cid, int uid, std::string name)
        : chatType(chatType), cid(cid), uid(uid), name(std::move(name)) {}
    E_CHAT_TYPE chatType;
    int cid, uid;
    std::string name;
    bool IsWhisper() const { return cid != 0 && chatType == E_CHAT_TYPE::WHISPER; }
};

/// The player who receives the whispers.
struct WhisperTargetData {
    WhisperTargetData(int cid, int uid, std::string name) : Cid(cid), Uid(uid), Name(std::move(name)) {}
    explicit WhisperTargetData(const std::string& name) : Name(name) {}
    explicit WhisperTargetData(const ChatSaveData& line)
        : WhisperTargetData(line.m_nCid, line.m_nUid, line.senderName) {}
    explicit WhisperTargetData(const GamePopup_ChattingPopup_CreateData& request)
        : WhisperTargetData(request.cid, request.uid, request.name) {}
    int Cid = 0, Uid = 0;
    std::string Name;
};

class NormalWhisperTargetInfo {
public:
    int GetCID() const { return cid; }
    const std::string& GetIdentifier() const { return userName; }
    bool SetTarget(const WhisperTargetData& target) {
        cid = target.Cid;
        userName = target.Name;
        return true;
    }
    bool IsValid() const { return !Text::IsBlank(userName); }

private:
    int cid = 0;
    std::string userName;
};
