#pragma once
#include <functional>
#include <memory>
#include <string>

class GSObject;
class UserCharacterData;

/// Functions for entering and leaving rooms.
namespace CommonUtil {

// These handle the replies of all kinds of rooms.

/// Stores the room's ids, age and seed, and ends the current request for a room.
void ProcessChannelInfo(const std::shared_ptr<GSObject>& reply);
using OnCharacter = std::function<void(const std::shared_ptr<GSObject>&, const std::shared_ptr<UserCharacterData>&)>;
void ProcessAllCharacterInfo(const std::shared_ptr<GSObject>& reply, float extraDelay = 0,
                             const OnCharacter& onEach = {});
/// Prepares the return from a dungeon or wedding to the field.
void ProcessExitToField(const std::shared_ptr<GSObject>& reply);

/// Logs the hero out on the server, then shows the lobby. With `always`, shows the lobby even if the server refuses.
void GoToCharacterList(bool always = false);

} // namespace CommonUtil
