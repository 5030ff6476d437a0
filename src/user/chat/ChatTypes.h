#pragma once
#include "ground/ui/widgets/text/styles/CommonTextStyle.h"
#include "user/chat/ChatSaveData.h"

/// The tabs of the chat's windows.
enum class E_CHAT_TAP_TYPE : int { NORMAL = 0, PARTY = 1, GUILD = 2, WHISPER = 3, LOCAL = 4, MEGAPHONE = 5, MAX = 6 };

/// Where a line is shown: over the field, in the lying window, in the upright one.
enum class E_CHAT_INIT_TYPE : int { MAIN = 0, POPUP = 1, PORTRAIT_POPUP = 2 };

struct ChatData;

/// What each kind of chat looks like.
struct ChatType {
    using Style = E_COMMON_TEXTLAYOUT_STYLE;
    E_CHAT_TAP_TYPE tab;               // that shows when there is something new
    int prefix;                        // text id
    Style own, others;                 // of the lines in a lying window,
    Style portraitOwn, portraitOthers; // and in an upright one
    const char *balloon, *balloonTail; // null: the balloon stays as it was

    static const ChatType& Of(E_CHAT_TYPE type);
    static Style StyleOf(const ChatData& line, E_CHAT_INIT_TYPE form);
    static std::string PrefixOf(const ChatData& line);
};

bool IsDungeonChat(); // whether the local chat is that of a dungeon now
E_CHAT_TYPE TapTypeToChatType(E_CHAT_TAP_TYPE tab); // CHANNEL for what is none
inline E_CHAT_TAP_TYPE ChatTypeToTapType(E_CHAT_TYPE type) { return ChatType::Of(type).tab; }
/// What a tab is called. The first one has the channel's number too.
std::string CaptionOf(E_CHAT_TAP_TYPE tab, int channel);
