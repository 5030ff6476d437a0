#pragma once

/// Kept in the world: the next who signs in is first sent on to another authentication server, which is this one again.
struct Toss {
    using OfThisRun = void;
    bool isDue = false;
};
