#pragma once

/// The effects of a character's meals.
struct Meals {
    int health = 0; // experience points
    long long hungryAt = 0;
};
