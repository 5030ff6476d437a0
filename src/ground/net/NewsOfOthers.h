#pragma once
#include "engine/net/GSObject.h"
#include "ground/core/Hook.h"

struct Protocol;

/// Whether a message is news of what another player did. The server sends it under the command of that player's
/// request, so it must not be taken for the reply to our own request.
inline constinit Hook<bool(const Protocol* command, const GSObject& message)> IsNewsOfOthers;
