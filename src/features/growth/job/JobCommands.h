#pragma once
#include "ground/net/RequestGuard.h"

enum class JobBaseType : int;

namespace JobCommands {

/// On success the character has the new job with its own tree, in which nothing is learned, and the gift is in the
/// mail.
void RequestJobAdvance(RequestGuard& guard, JobBaseType targetJobType,
                       std::function<void(const RequestGuard::Answer&)> toWindow);

} // namespace JobCommands
