#pragma once
#include <functional>
#include <string>

class Mortal;

/// How the edition shares: through the publisher's kit, or those of the social network and the messenger themselves.
namespace ShareWays {

/// Lets the player post about the game. `onShared` follows a post that counts, unless its owner is gone.
void Post(const Mortal* owner, std::function<void()> onShared);
/// Lets the player invite friends, who enter this code.
void Invite(const std::string& inviteCode);

} // namespace ShareWays
