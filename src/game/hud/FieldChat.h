#pragma once
#include <memory>
#include <string>

struct ChatData;

/// Chat functions for lower layers. They do nothing if there is no HUD.
namespace FieldChat {

void Add(const std::shared_ptr<ChatData>& line); // game/chat: ignored if the sender is blocked
bool IsBlocked(const std::string& name);         // game/chat
// game/chat: false if the chat of a portrait screen would cover a new window
bool LeavesRoom();

} // namespace FieldChat
