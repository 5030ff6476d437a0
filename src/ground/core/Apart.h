#pragma once
#include "engine/Log.h"

/// Deals with one part of a message. If it can't be read that is logged, and the rest is dealt with all the same.
template <class Work>
void Apart(std::string_view message, const Work& work) try {
    work();
} catch (...) {
    PlatformLog::CurrentException(message);
}
