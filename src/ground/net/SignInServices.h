#pragma once
#include "ground/core/FromGame.h"

#include <functional>
#include <string>

class GSObject;
class SocketInfo;

// What the phone and the outside providers do for a sign-in.

/// Signs the player out of all providers. With `forget` another login is asked for next time.
inline constinit FromGame<void(bool forget)> SignOutOfProviders;
/// Silently signs in with the providers that are linked to the account, then calls. -1: with those of last time.
inline constinit FromGame<void(int linked, std::function<void()> onDone)> RestoreProviders;
/// Adds what the providers know of the player.
inline constinit FromGame<void(SocketInfo& socket, GSObject& request)> SignWithProviders;

inline constinit FromGame<std::string()> PushToken; // empty before there is one
