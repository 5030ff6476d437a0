#pragma once
#include "engine/DateTime.h"

#include <string>

/// An event image for the title, as the server status names it.
struct IntroInfo {
    std::string st, et; // from when until when
    int s = 0;          // its id
    int u = 0;          // 1: in use
    std::string url;

    int ID() const { return s; }
    const std::string& URL() const { return url; }
    bool IsUse() const { return u == 1; }
    /// In use, and its time is now by the device's clock.
    bool IsValid() const {
        DateTime start, end;
        const DateTime now = DateTime::Now();
        return IsUse() && DateTime::TryParse(st, start) && DateTime::TryParse(et, end) && start < now && now < end;
    }
};
