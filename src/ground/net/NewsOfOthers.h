#pragma once
#include "engine/net/GSObject.h"
#include "ground/core/FromAbove.h"

struct Protocol;

/// What others do is told under the names of their requests. Such a message answers none that the player has out.
inline constinit FromAbove<bool(const Protocol* command, const GSObject& message)> IsNewsOfOthers;
