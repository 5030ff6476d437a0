#pragma once
#include "engine/DateTime.h"

#include <string>

/// An event image for the title screen, as named in the server status.
struct IntroInfo {
    std::string st, et; // start and end time
    int s = 0;          // the image's id
    int u = 0;          // 1 if the image is in use
    std::string url;

    int ID() const { return s; }
    const std::string& URL() const { return url; }
    bool IsUse() const { return u == 1; }
    /// Whether the image is in use and the device's time is between start and end.
    bool IsValid() const {
        DateTime start, end;
        const DateTime now = DateTime::Now();
        return IsUse() && DateTime::TryParse(st, start) && DateTime::TryParse(et, end) && start < now && now < end;
    }
};
