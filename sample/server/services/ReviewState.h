#pragma once

/// Whether a player has reviewed the game, or declined to.
struct ReviewState {
    bool isDone = false;
};
