#pragma once
#include "game/user/records/GuildEmblem.h"

#include <string>

/// A guild as its members know it.
struct GuildData {
    struct {
        std::string name;
    } GuildInfo;
    ::GuildEmblem GuildEmblem;
    struct {
        int DonatePoint = 0;
    } GuildChar; // the own member record
};
