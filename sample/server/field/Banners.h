#pragma once

/// Kept in the world: whether towns have banners. Tests want a quiet screen, unless they are about them.
struct Banners {
    using OfThisRun = void;
    bool on = false;
};
