#pragma once

/// The item of a new couple's ring, and the one that it grows into last.
inline constexpr int FirstRing = 43001, LastRing = 43003;
