#pragma once
#include <cstdint>
#include <string>

/// One member of a guild.
struct GuildMember {
    int uid = 0, cid = 0;
    std::string name;
    uint8_t job = 0, gender = 0, connect = 0;
    int16_t level = 0;

    bool m_bIsOn() const { return connect == 1; }
};
