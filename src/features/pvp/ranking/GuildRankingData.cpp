#include "features/pvp/ranking/GuildRankingData.h"

#include "game/guild/GuildManager.h"
#include "ground/data/tables/CustomUtilsRules.h"
#include "ground/net/wire/RecordReader.h"

GuildRankingData GuildRankingData::Read(const GSObject& record) {
    const RecordReader read("guild ranking row", record);
    GuildRankingData row;
    read("1", row.ranking)("2", row.guildId)("4", row.guildName)("5", row.masterName);
    row.guildType = eGuildType{read.Get<uint8_t>("3")};
    row.emblem = GuildEmblem(read.Get<int16_t>("6"));
    row.level = Guilds()->LevelOfExperience(read.Get<int32_t>("7"));
    return row;
}
