#pragma once
#include <cstdint>
#include <string>

class GSObject;
enum class eGuildPosition : uint8_t;

/// One member of a guild.
struct GuildMember {
    int uid = 0, cid = 0;
    std::string name;
    uint8_t job = 0, gender = 0, connect = 0;
    int16_t level = 0;
    int16_t emblem = 0; // a packed GuildEmblem
    eGuildPosition position{};
    int point = 0, donate_point = 0, donate_dia = 0;
    int64_t login_time = 0; // last login, in milliseconds since 1970
    int powerScore = 0;
    bool isAttended = false; // whether the member has attended today
    int CropsExp = 0, CropsTotalExp = 0;

    bool m_bIsOn() const { return connect == 1; }
    std::string ToString() const;
    static GuildMember Read(const GSObject& record);
};
