#pragma once
#include "ground/core/FromGame.h"

#include <memory>
#include <string>

struct ChatData;

/// What the field's chat does for those below it. Without a field's display there is none.
namespace FieldChat {

inline constinit FromGame<void(const std::shared_ptr<ChatData>& line)> Add; // unless its sender is blocked
inline constinit FromGame<bool(const std::string& name)> IsBlocked;
inline constinit FromGame<bool()> LeavesRoom; // for a window: the upright chat may lie over all of them

} // namespace FieldChat
