#pragma once

/// Whether a player has said what he thinks of the game, or doesn't want to.
struct ReviewState {
    bool isDone = false;
};
