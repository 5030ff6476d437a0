#include "features/guild/GuildManager.h"
#include "features/guild/GuildRankingData.h"
#include "features/guild/GuildRows.h"
#include "tests/support/LoggedErrors.h"
#include "tests/support/SampleWorld.h"

#include <gmock/gmock.h>

namespace {

TEST(GuildEmblemTest, SixteenBitsHoldAllParts) {
    GuildEmblem emblem;
    emblem.bg = 5, emblem.bgColor = 2, emblem.icon = 7, emblem.iconColor = 1, emblem.type = 2;
    EXPECT_EQ(emblem.GetShort(), 9173);
    const GuildEmblem read(9173);
    EXPECT_EQ(std::tuple(read.bg, read.bgColor, read.icon, read.iconColor, read.type), std::tuple(5, 2, 7, 1, 2));
    using enum E_GUILD_TYPE;
    for (const auto& [type, wire] : {std::pair(NEUTRAL, 0), {HARMONY, 2}, {CHAOS, 1}}) {
        EXPECT_EQ(ConvertGuildType(type), wire);
        EXPECT_EQ(GetGuildEType(GuildEmblem(static_cast<int16_t>(wire << 12))), type);
    }
    EXPECT_EQ(GetGuildEType(GuildEmblem(3 << 12)), NEUTRAL);
    EXPECT_EQ(GetGuildTypeIconName(GuildEmblem(3 << 12)), "");
}

} // namespace
