#pragma once

/// Kept in the world: the next login is first redirected to another authentication server, which is this one again.
struct Toss {
    using OfThisRun = void;
    bool isDue = false;
};
