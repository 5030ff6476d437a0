#pragma once

/// What a character has eaten.
struct Meals {
    int health = 0; // experience
    long long hungryAt = 0;
};
