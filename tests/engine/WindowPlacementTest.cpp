/*
 * Checks where the game's window opens, how it changes between landscape and portrait, and where
 * the game is drawn inside it. WindowPlacement keeps a place for each orientation. Turn receives
 * the window's present place, learns from it what the player has changed, and returns the place
 * for the orientation asked for. The order of calls therefore matters within a test.
 */
#include "engine/draw/WindowPlacement.h"

#include <gtest/gtest.h>

static const WindowPlace Desktop{0, 30, 1920, 1050}; // with a panel at the top

TEST(WindowPlacementTest, NewWindowSuitsTheDisplay) {
    using enum Screen::Settings::Place;
    // The middle is found for the full size first, and the result is then fitted into the room. On
    // the portrait display, 1280 x 720 gives the top (1920 - 720) / 2 = 600, which stays when the
    // window shrinks to 1080 x 608.
    const struct {
        WindowPlace room;
        Screen::Settings::Place side;
        WindowPlace wanted;
    } cases[] = {
        {Desktop, Middle, {320, 195, 1280, 720}},
        {Desktop, Left, {0, 62, 960, 540}},
        {Desktop, Right, {960, 62, 960, 540}},
        {{0, 0, 1366, 738}, Right, {406, 198, 960, 540}}, // no room for two players' windows side by side
        {{0, 0, 2600, 720}, Right, {1320, 0, 1280, 720}},
        {{0, 0, 3840, 2160}, Middle, {640, 360, 2560, 1440}},
        {{0, 0, 3840, 2160}, Left, {0, 32, 1920, 1080}},
        {{0, 0, 3840, 2160}, Right, {1920, 32, 1920, 1080}},
        {{1920, 0, 1080, 1920}, Middle, {1920, 600, 1080, 608}}, // a portrait display on the right
        {{0, 0, 800, 570}, Middle, {0, 0, 800, 450}},
    };
    for (const auto& each : cases)
        EXPECT_EQ(WindowPlacement({.place = each.side}, each.room).wanted, each.wanted)
            << each.room.width << " x " << each.room.height;
}

TEST(WindowPlacementTest, PortraitAndLandscapeKeepTheirOwnPlaces) {
    WindowPlacement placement({}, Desktop);
    const auto turn = [&](bool upright, const WindowPlace& now) { return placement.Turn(upright, now, Desktop); };
    // Portrait would be 720 x 1280; 1050 of height leaves 720 * 1050 / 1280 = 591 of width, and
    // the top moves up to 30.
    const WindowPlace landscape{320, 195, 1280, 720}, portrait{320, 30, 591, 1050}, small{400, 100, 450, 800};
    EXPECT_EQ(turn(false, landscape), landscape);
    EXPECT_EQ(turn(true, landscape), portrait);
    EXPECT_EQ(turn(true, portrait), portrait);
    // The corner hasn't moved, so landscape returns to its own top at 195. The new width of 700 is
    // remembered for portrait and comes back in the next call.
    EXPECT_EQ(turn(false, {320, 30, 700, 1050}), landscape) << "the player has only made it wider";
    EXPECT_EQ(turn(true, {900, 500, 1000, 600}), (WindowPlace{900, 30, 700, 1050})) << "the player has moved it";
    EXPECT_EQ(turn(false, small), (WindowPlace{400, 100, 1000, 600})) << "each keeps its own size";
    EXPECT_EQ(turn(true, {400, 100, 1000, 600}), small);

    placement = WindowPlacement({}, Desktop);
    for (int i = 0; i < 2; i++) { // the desktop refuses the first turn
        // The window still has its landscape place after portrait was asked for. That size mustn't
        // be taken for the player's choice of portrait, or the second round would differ.
        EXPECT_EQ(turn(true, landscape), portrait);
        EXPECT_EQ(turn(false, landscape), landscape);
    }
}

TEST(WindowPlacementTest, WindowThatCannotMoveDoesNotBecomeTaller) {
    WindowPlacement placement({}, Desktop);
    const auto turn = [&](bool upright, int width, int height) {
        const WindowPlace next = placement.Turn(upright, {0, 0, width, height}, Desktop, false);
        return std::pair(next.width, next.height);
    };
    // The height stays 720, so the width is 720 * 720 / 1280 = 405. Later the player's 500 x 900
    // is scaled to the same height: 500 * 720 / 900 = 400.
    EXPECT_EQ(turn(true, 1280, 720), std::pair(405, 720));
    EXPECT_EQ(turn(false, 500, 900), std::pair(1280, 720)) << "the player has made it larger";
    EXPECT_EQ(turn(true, 1280, 720), std::pair(400, 720));
}

TEST(WindowPlacementTest, MaximisedOrTiledWindowStays) {
    // The whole desktop, its right half, and the full screen including the panel.
    for (const WindowPlace& fitted : {Desktop, WindowPlace{960, 30, 960, 1050}, WindowPlace{0, 0, 1920, 1080}}) {
        WindowPlacement placement({}, Desktop);
        EXPECT_EQ(placement.Turn(true, fitted, Desktop), fitted);
        // when it is neither any more, it turns
        EXPECT_EQ(placement.Turn(true, placement.wanted, Desktop), (WindowPlace{320, 30, 591, 1050}));
    }
}

TEST(WindowPlacementTest, GameIsInTheMiddleOfItsWindow) {
    // Landscape games keep between 4:3 and 5:2, and portrait ones the reverse; bars share what is
    // left. A window of 960 x 1050 gives 960 x 720 with (1050 - 720) / 2 = 165 above.
    const struct {
        int width, height;
        bool upright;
        Rect game;
    } cases[] = {
        {1920, 1050, false, {0, 0, 1920, 1050}}, {591, 1050, true, {0, 0, 591, 1050}},
        {960, 1050, false, {0, 165, 960, 720}},  {1920, 1080, true, {555, 0, 810, 1080}},
        {1920, 400, false, {460, 0, 1000, 400}}, {300, 1050, true, {0, 150, 300, 750}},
        {800, 601, false, {0, 1, 800, 600}}, // not 0: the game doesn't fill this window
    };
    for (const auto& each : cases)
        EXPECT_EQ(WindowPlacement::GameIn(each.width, each.height, each.upright), each.game)
            << each.width << " x " << each.height;
}
