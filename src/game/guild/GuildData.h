#pragma once
#include "user/records/GuildEmblem.h"

#include <string>

class GSObject;

enum class eGuildPosition : uint8_t { None = 0, Member = 1, ViceMaster = 2, Master = 3 };

/// What everybody may know of a guild.
struct GuildInfo {
    int id = 0;
    std::string name;
    int16_t emblem = 0; // packed
    std::string master_name;
    int masterUid = 0, masterCid = 0;
    uint8_t member_count = 0, level = 0;
    int exp_point = 0;
    uint8_t attr = 0; // its type, as emblems count
    std::string introduction, notice;
    int day_dt = 0, day_accure_donate = 0; // the day, and what has been donated on it
    int shop_level = 0, shop_exp_point = 0;
};

/// The player's own standing in the guild.
struct GuildChar {
    eGuildPosition Poisition{};
    uint8_t DonateRewardStep = 0; // how many of the day's donation rewards are taken
    int GuildCoin = 0, DonatePoint = 0, DonateDia = 0;
    int64_t AttendDate = 0, AttendRewardDate = 0;
    int64_t JoinElapsedTime = -1; // since joining, while quests are still closed to the player; else -1
    bool IsNewbie = false;        // gets no attendance reward yet
    bool canTakeGuildMaster = false;
    bool IsNewJoinList = false, IsNewBoard = false; // GuildManager::SetNewJoinList and SetNewBoard write them
};

/// One post on the guild's board, or its notice.
struct GuildBoardData {
    std::string name, msg;
    int64_t time = 0; // milliseconds since 1970, as UTC; the notice has none
    int seq = -1, cid = 0, uid = 0;

    bool IsNotice() const { return time == 0; }
    static GuildBoardData Read(const GSObject& record);
};

/// The player's guild, or one of a list.
struct GuildData {
    ::GuildInfo GuildInfo;
    ::GuildChar GuildChar;
    int useable_accrue_donate = 0; // points that the guild may spend
    int64_t nextDatRemainTime = 0; // until its next day

    ::GuildEmblem GuildEmblem() const { return ::GuildEmblem(GuildInfo.emblem); }
    void SetGuildEmblem(const ::GuildEmblem& emblem);
    GuildBoardData GuildNotice() const { return {.name = GuildInfo.master_name, .msg = GuildInfo.notice, .seq = 0}; }

    static GuildData Read(const GSObject& record); // of a search or a recommendation
    void ReadOwn(const GSObject& record);          // the "1" of GUILD_MY
};
