#pragma once
#include "engine/Log.h"

#include <utility>
#include <vector>

/// Collects the errors and exceptions that are logged while it exists.
class LoggedErrors {
public:
    LoggedErrors() {
        PlatformLog::SetReceiver([this](LogKind kind, std::string_view text) {
            if (kind == LogKind::Error || kind == LogKind::Exception) lines.emplace_back(text);
        });
    }
    ~LoggedErrors() { PlatformLog::SetReceiver(nullptr); }
    /// Those since the last call.
    std::vector<std::string> Take() { return std::exchange(lines, {}); }

private:
    std::vector<std::string> lines;
};
