#pragma once

/// The ring that a new couple gets, and its last upgrade.
inline constexpr int FirstRing = 43001, LastRing = 43003;
