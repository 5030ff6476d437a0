#pragma once
#include <deque>

/// Who says too much in the channel or on the map must rest a while. A window opened anew starts no new count, but a
/// restart of the game does.
class FloodGuard {
public:
    bool g_bPanalty = false;
    /// True: that was one too many.
    bool AddFlooding(double now); // real time
    /// Each frame; true: the rest is over.
    bool Update(double now, float gameSeconds);

private:
    std::deque<double> m_fChatFlooding;
    float m_fPanaltyTimer = 0;
};
