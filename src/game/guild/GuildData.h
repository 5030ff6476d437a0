#pragma once
#include "user/records/GuildEmblem.h"

#include <string>

class GSObject;

enum class eGuildPosition : uint8_t { None = 0, Member = 1, ViceMaster = 2, Master = 3 };

/// A guild's public data.
struct GuildInfo {
    int id = 0;
    std::string name;
    int16_t emblem = 0; // a packed GuildEmblem
    std::string master_name;
    int masterUid = 0, masterCid = 0;
    uint8_t member_count = 0, level = 0;
    int exp_point = 0;
    uint8_t attr = 0; // the guild's type, numbered as in emblems
    std::string introduction, notice;
    int day_dt = 0, day_accure_donate = 0; // the current day, and the donations on that day
    int shop_level = 0, shop_exp_point = 0;
};

/// The player's own data as a member.
struct GuildChar {
    eGuildPosition Poisition{};
    uint8_t DonateRewardStep = 0; // how many of today's donation rewards are claimed
    int GuildCoin = 0, DonatePoint = 0, DonateDia = 0;
    int64_t AttendDate = 0, AttendRewardDate = 0;
    int64_t JoinElapsedTime = -1; // time since joining, while quests are still locked; -1 afterwards
    bool IsNewbie = false;        // true if the member isn't entitled to attendance rewards yet
    bool canTakeGuildMaster = false;
    bool IsNewJoinList = false, IsNewBoard = false; // set by GuildManager::SetNewJoinList and SetNewBoard
};

/// A post on the guild's board, or the guild's notice.
struct GuildBoardData {
    std::string name, msg;
    int64_t time = 0; // UTC, in milliseconds since 1970; 0 for the notice
    int seq = -1, cid = 0, uid = 0;

    bool IsNotice() const { return time == 0; }
    static GuildBoardData Read(const GSObject& record);
};

/// The hero's guild, or a guild in a list.
struct GuildData {
    ::GuildInfo GuildInfo;
    ::GuildChar GuildChar;
    int useable_accrue_donate = 0; // points that the guild can spend
    int64_t nextDatRemainTime = 0; // time until the guild's next day

    ::GuildEmblem GuildEmblem() const { return ::GuildEmblem(GuildInfo.emblem); }
    void SetGuildEmblem(const ::GuildEmblem& emblem);
    GuildBoardData GuildNotice() const { return {.name = GuildInfo.master_name, .msg = GuildInfo.notice, .seq = 0}; }

    static GuildData Read(const GSObject& record); // reads a guild from a search or recommendation
    void ReadOwn(const GSObject& record);          // reads the hero's guild from the value "1" of GUILD_MY
};
