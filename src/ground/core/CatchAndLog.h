#pragma once
#include "engine/Log.h"

/// Runs `work`, which handles one part of a message. If it throws, the exception is logged, and the other parts can
/// still be handled.
template <class Work>
void CatchAndLog(std::string_view message, const Work& work) try {
    work();
} catch (...) {
    PlatformLog::CurrentException(message);
}
