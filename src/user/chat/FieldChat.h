#pragma once
#include "ground/core/FromAbove.h"

#include <memory>
#include <string>

struct ChatData;

/// What the field's chat does for those below it. Without a field's display there is none.
namespace FieldChat {

inline constinit FromAbove<void(const std::shared_ptr<ChatData>& line)> Add; // unless its sender is blocked
inline constinit FromAbove<bool(const std::string& name)> IsBlocked;
inline constinit FromAbove<bool()> LeavesRoom; // for a window: the upright chat may lie over all of them

} // namespace FieldChat
