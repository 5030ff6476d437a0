#pragma once
#include <utility>

void LogPending(const char* what);

/// The body of something declared in its real home but not built yet: logs once, then gives `value`.
///     bool IsLimitedMap() { return PENDING("limited maps", false); }
///     void ShowMap() { PENDING("map window"); }
#define PENDING(what, ...)                                   \
    ([&]() -> decltype(auto) {                               \
        static const bool logged = (LogPending(what), true); \
        (void)logged;                                        \
        __VA_OPT__(return (__VA_ARGS__);)                    \
    }())
