#pragma once
#include "engine/Pending.h"

/// The groups of game servers that the user can choose among.
struct AuthServerList {
    /// The number of the chosen group; 0 if none is.
    static int defaultUserSeq() { return PENDING("the server list", 0); }
};
