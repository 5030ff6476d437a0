#pragma once
#include <functional>
#include <string>

/// What the chat asks the server. Only whispers are answered; the others hear a refusal as a push.
namespace ChatCommands {

void Chat_RequestChannelChat(const std::string& text);
void Chat_RequestLocalChat(const std::string& text);
void Chat_RequestGuildChat(const std::string& text);
void Chat_RequestPartyChat(const std::string& text);
/// `afterWork` gets the receiver's name, once the server has found him; else `refused` is called.
void Chat_RequestWisperChat(const std::string& text, const std::string& name, int cid,
                            std::function<void(const std::string&)> afterWork, std::function<void()> refused);

/// "You can chat again in ...".
std::string TimeLeftText(int64_t milliseconds);

} // namespace ChatCommands

/// A message of the chat: a popup or, where none may open, a small notice.
namespace ChatNotice {

inline constexpr int NoGuild = 262603, NoParty = 262604;

void Popup(const std::string& text);
void Popup(int textId);
void Small(int textId);
/// False, and the player is told, while another window lies over the upright chat.
bool MayOpenWindow();

} // namespace ChatNotice
