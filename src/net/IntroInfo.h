#pragma once
#include <string>

/// An event image for the title, as the server status names it.
struct IntroInfo {
    std::string st, et; // from when until when
    int s = 0;          // its id
    int u = 0;          // 1: in use
    std::string url;
};
