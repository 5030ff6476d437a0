#pragma once
#include "engine/Log.h"

#include <mutex>
#include <utility>
#include <vector>

/// Collects the errors and exceptions that are logged while it exists.
class LoggedErrors {
public:
    LoggedErrors() {
        PlatformLog::SetReceiver([this](LogKind kind, std::string_view text) {
            std::lock_guard guard(lock); // workers log too
            if (kind == LogKind::Error || kind == LogKind::Exception) lines.emplace_back(text);
        });
    }
    ~LoggedErrors() { PlatformLog::SetReceiver(nullptr); }
    /// Those since the last call.
    std::vector<std::string> Take() {
        std::lock_guard guard(lock);
        return std::exchange(lines, {});
    }

private:
    std::mutex lock;
    std::vector<std::string> lines;
};
