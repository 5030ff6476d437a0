#pragma once
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>

/// The phone on which a test plays where it names no other. `SCREEN=960x720 ./test shop` gives all of them a tablet's;
/// `SCREEN=720x960` also turns the field upright.
struct GivenScreen {
    std::string name; // its pictures get a folder of their own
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
