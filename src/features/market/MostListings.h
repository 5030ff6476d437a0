#pragma once

/// So many things can a player have on the market at once. Client and server hold to it.
inline constexpr int MostListings = 10;
