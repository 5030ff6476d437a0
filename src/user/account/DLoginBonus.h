#pragma once
#include <cstdint>

/// Whether the player can claim a login bonus.
struct DLoginBonus {
    uint8_t grade = 0, bonus = 0;
    bool IsLoginBonus = false;

    void UpdateHelper() { IsLoginBonus = true; }
    void SetNoData() { IsLoginBonus = false; }
};
