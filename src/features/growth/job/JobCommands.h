#pragma once
#include "ground/net/RequestGuard.h"

enum class JobBaseType : int;

namespace JobCommands {

/// Changes the hero's job. If successful, the new job's skill tree is empty, and a gift arrives by mail.
void RequestJobAdvance(RequestGuard& guard, JobBaseType targetJobType,
                       std::function<void(const RequestGuard::Answer&)> toWindow);

} // namespace JobCommands
