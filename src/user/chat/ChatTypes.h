#pragma once
#include "ground/ui/widgets/text/styles/CommonTextStyle.h"
#include "user/chat/ChatSaveData.h"

/// The tabs of the chat windows.
enum class E_CHAT_TAP_TYPE : int { NORMAL = 0, PARTY = 1, GUILD = 2, WHISPER = 3, LOCAL = 4, MEGAPHONE = 5, MAX = 6 };

/// Where a line is shown: over the field, in the landscape window, or in the portrait window.
enum class E_CHAT_INIT_TYPE : int { MAIN = 0, POPUP = 1, PORTRAIT_POPUP = 2 };

struct ChatData;

/// How each kind of chat looks.
struct ChatType {
    using Style = E_COMMON_TEXTLAYOUT_STYLE;
    E_CHAT_TAP_TYPE tab;               // this tab is marked when there is a new line
    int prefix;                        // text id
    Style own, others;                 // for lines in the landscape window
    Style portraitOwn, portraitOthers; // for lines in the portrait window
    const char *balloon, *balloonTail; // null: doesn't change the balloon

    static const ChatType& Of(E_CHAT_TYPE type);
    static Style StyleOf(const ChatData& line, E_CHAT_INIT_TYPE form);
    static std::string PrefixOf(const ChatData& line);
};

bool IsDungeonChat(); // whether the local chat is currently a dungeon's
E_CHAT_TYPE TapTypeToChatType(E_CHAT_TAP_TYPE tab); // CHANNEL if it isn't a tab
inline E_CHAT_TAP_TYPE ChatTypeToTapType(E_CHAT_TYPE type) { return ChatType::Of(type).tab; }
/// The title of a tab. That of the first tab includes the channel's number.
std::string CaptionOf(E_CHAT_TAP_TYPE tab, int channel);
