#pragma once
#include "ground/net/RequestGuard.h"

/// Like `guard.Ask`, for callers that always need a result: if another request is still waiting, `toWindow` gets
/// NotSent immediately.
inline void AskAndTell(RequestGuard& guard, const Protocol* command, const Record& payload,
                       std::function<void(const Record& reply)> toAccount,
                       std::function<void(const RequestGuard::Answer&)> toWindow) {
    if (guard.IsOpen()) guard.Ask(command, payload, std::move(toAccount), std::move(toWindow));
    else toWindow({RequestGuard::Outcome::NotSent});
}
