#pragma once
#include <functional>
#include <memory>
#include <string>

class GSObject;
class UserCharacterData;

/// Ways into rooms and out of them.
namespace CommonUtil {

// What the replies of all kinds of room have in common.

/// Takes the room's ids, age and seed, and ends the request for it.
void ProcessChannelInfo(const std::shared_ptr<GSObject>& reply);
using OnCharacter = std::function<void(const std::shared_ptr<GSObject>&, const std::shared_ptr<UserCharacterData>&)>;
void ProcessAllCharacterInfo(const std::shared_ptr<GSObject>& reply, float extraDelay = 0,
                             const OnCharacter& onEach = {});
/// Prepares the way back from a dungeon or a wedding.
void ProcessExitToField(const std::shared_ptr<GSObject>& reply);

/// Asks the server to let the hero go, then shows the lobby; `always` also if it refuses.
void GoToCharacterList(bool always = false);

} // namespace CommonUtil
