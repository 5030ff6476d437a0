#pragma once
#include "ground/net/RequestGuard.h"

/// `guard.Ask` for those who must hear in any case: while another request is out, `toWindow` is told NotSent at once.
inline void AskAndTell(RequestGuard& guard, const Protocol* command, const Record& payload,
                       std::function<void(const Record& reply)> toAccount,
                       std::function<void(const RequestGuard::Answer&)> toWindow) {
    if (guard.IsOpen()) guard.Ask(command, payload, std::move(toAccount), std::move(toWindow));
    else toWindow({RequestGuard::Outcome::NotSent});
}
