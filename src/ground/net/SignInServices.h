#pragma once
#include "ground/core/Hook.h"

#include <functional>
#include <string>

class GSObject;
class SocketInfo;

// Parts of the sign-in that the phone and external providers do.

/// Signs the player out of all providers. With `forget`, the next sign-in asks for a login again.
inline constinit Hook<void(bool forget)> SignOutOfProviders;
/// Signs in without a dialog at the providers linked to the account, then calls onDone. `linked` is the server's number
/// for this set of providers; -1 stands for those of the last sign-in.
inline constinit Hook<void(int linked, std::function<void()> onDone)> RestoreProviders;
/// Adds the player's data from the providers to a login request.
inline constinit Hook<void(SocketInfo& socket, GSObject& request)> SignWithProviders;

inline constinit Hook<std::string()> PushToken; // the device's address for push notifications; empty until it is known
