#pragma once
#include <deque>

/// Blocks players for a while if they write too much in the channel or on the map. Reopening the window doesn't reset
/// the count, but restarting the game does.
class FloodGuard {
public:
    bool g_bPanalty = false;
    /// Counts a line. True if the player is blocked from now on.
    bool AddFlooding(double now); // real time
    /// Call once a frame. True if the block has just ended.
    bool Update(double now, float gameSeconds);

private:
    std::deque<double> m_fChatFlooding;
    float m_fPanaltyTimer = 0;
};
