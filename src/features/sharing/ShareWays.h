#pragma once
#include <functional>
#include <string>

class Mortal;

/// Sharing in the current edition: through the publisher's SDK, or directly through the social network and messenger.
namespace ShareWays {

/// Lets the player post about the game. `onShared` is called after a successful post, unless the owner is gone.
void Post(const Mortal* owner, std::function<void()> onShared);
/// Lets the player send friends an invitation with this code.
void Invite(const std::string& inviteCode);

} // namespace ShareWays
