#pragma once

/// Kept in the world: whether towns show banners. Off in tests, unless they are about banners.
struct Banners {
    using NotSaved = void;
    bool on = false;
};
