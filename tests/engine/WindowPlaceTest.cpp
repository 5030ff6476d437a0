#include "engine/draw/WindowPlace.h"

#include <gtest/gtest.h>

TEST(WindowPlaceTest, RotatedWindowStaysOnTheDesktop) {
    const WindowPlace desktop{0, 30, 1920, 1050};
    const struct {
        WindowPlace wanted, stands;
    } cases[] = {
        {{320, 180, 1280, 720}, {320, 180, 1280, 720}}, // the window fits
        {{320, 180, 720, 1280}, {320, 30, 591, 1050}},  // too high
        {{900, 500, 1280, 720}, {640, 360, 1280, 720}}, // beyond the lower right corner
        {{-50, -50, 1280, 720}, {0, 30, 1280, 720}},    // beyond the upper left corner
        {{0, 30, 3840, 2160}, {0, 30, 1867, 1050}},     // larger than the desktop
    };
    for (const auto& each : cases) EXPECT_EQ(each.wanted.Within(desktop), each.stands);
}
