#pragma once
#include <memory>
#include <string>

struct ChatData;

/// Chat functions for lower layers. They do nothing if there is no field display.
namespace FieldChat {

void Add(const std::shared_ptr<ChatData>& line); // game/chat: ignored if the sender is blocked
bool IsBlocked(const std::string& name);         // game/chat
bool LeavesRoom();                               // game/chat: false if a portrait chat would cover a new window

} // namespace FieldChat
