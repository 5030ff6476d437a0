#pragma once

namespace Project {

/// All builds but the live ones for the world's or Japan's servers. Those try out ads and tracking.
bool IsQAMode();

} // namespace Project
