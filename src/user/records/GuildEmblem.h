#pragma once
#include <cstdint>

/// A guild's emblem, which is sent in 16 bits.
struct GuildEmblem {
    explicit GuildEmblem(int16_t packed = 0)
        : bitData(packed), type(packed >> 12 & 3), bg(packed & 7), bgColor(packed >> 3 & 7), icon(packed >> 6 & 7),
          iconColor(packed >> 9 & 7) {}
    int16_t GetShort() const {
        return static_cast<int16_t>(bg + 8 * bgColor + 64 * icon + 512 * iconColor + 4096 * type);
    }

    int16_t bitData; // the original value
    uint8_t type, bg, bgColor, icon, iconColor;
};
