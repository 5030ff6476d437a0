#pragma once
#include "ground/data/db/Record.h"

/// The reward for each member if enough guild members attended yesterday.
struct GuildAttendanceRewardData {
    int16_t member_count;
    uint8_t gift_type;
    int gift, item_count;
    int reward_type; // only rows with 0 are attendance rewards
    int icon_image;
    ALL_COLUMNS(member_count, gift_type, gift, item_count, reward_type, icon_image)
};
