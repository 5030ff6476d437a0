#pragma once
#include <functional>
#include <string>

/// The chat's requests to the server. Only whispers get a reply; if the server refuses another message, it sends a
/// push.
namespace ChatCommands {

void Chat_RequestChannelChat(const std::string& text);
void Chat_RequestLocalChat(const std::string& text);
void Chat_RequestGuildChat(const std::string& text);
void Chat_RequestPartyChat(const std::string& text);
/// Calls `afterWork` with the receiver's name if the server finds the player, otherwise `refused`.
void Chat_RequestWisperChat(const std::string& text, const std::string& name, int cid,
                            std::function<void(const std::string&)> afterWork, std::function<void()> refused);

/// Returns the text "You can chat again in ...".
std::string TimeLeftText(int64_t milliseconds);

} // namespace ChatCommands

/// Shows a message of the chat: as a popup or, where no window may open, as a small notice.
namespace ChatNotice {

inline constexpr int NoGuild = 262603, NoParty = 262604;

void Popup(const std::string& text);
void Popup(int textId);
void Small(int textId);
/// Returns false, and tells the player why, while another window covers the portrait chat.
bool MayOpenWindow();

} // namespace ChatNotice
