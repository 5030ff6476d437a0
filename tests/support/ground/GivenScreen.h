#pragma once
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>

/// The screen of tests that don't choose one. `SCREEN=960x720 ./test shop` runs them on a tablet; `SCREEN=720x960` also
/// turns the field to portrait mode.
struct GivenScreen {
    std::string name; // the folder for its pictures
    int longer = 1280, shorter = 720;
    bool isUpright = false;

    GivenScreen() {
        const char* given = std::getenv("SCREEN");
        int width = 0, height = 0;
        if (!given || std::sscanf(given, "%dx%d", &width, &height) != 2) return;
        name = given;
        longer = std::max(width, height);
        shorter = std::min(width, height);
        isUpright = height > width;
    }
};
