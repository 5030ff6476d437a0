#pragma once

/// How many things a player can offer on the market at the same time. Client and server enforce it.
inline constexpr int MostListings = 10;
