#pragma once
#include <memory>
#include <string>

struct ChatData;

/// What the field's chat does for those below it. Without a field's display there is none.
namespace FieldChat {

void Add(const std::shared_ptr<ChatData>& line); // game/chat: unless its sender is blocked
bool IsBlocked(const std::string& name);         // game/chat
bool LeavesRoom();                               // game/chat: for a window, as the upright one may lie over all of them

} // namespace FieldChat
