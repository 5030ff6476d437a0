#pragma once

/// Where the character stands in one of the solo dungeons.
struct PlayerLocalGameData {
    int curPoint = 0; // plays left
    int floor = 0;    // these two: of the tower
    bool InSeason = false;
};
