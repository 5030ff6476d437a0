#pragma once
#include "ground/core/FromAbove.h"

#include <functional>
#include <string>

class GSObject;
class SocketInfo;

// What the phone and the outside providers do for a sign-in.

/// Signs the player out of all providers. With `forget` another login is asked for next time.
inline constinit FromAbove<void(bool forget)> SignOutOfProviders;
/// Silently signs in with the providers that are linked to the account, then calls. -1: with those of last time.
inline constinit FromAbove<void(int linked, std::function<void()> onDone)> RestoreProviders;
/// Adds what the providers know of the player.
inline constinit FromAbove<void(SocketInfo& socket, GSObject& request)> SignWithProviders;

inline constinit FromAbove<std::string()> PushToken; // empty before there is one
