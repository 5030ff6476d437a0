#pragma once
#include "game/guild/GuildData.h"
#include "ground/data/tables/guild/GuildSkillData.h"
#include "sample/server/account/Texts.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/social/Friendships.h"

#include <set>

enum class eQuestCompleteType : int;

/// What somebody has written: a player his own words, the world's people a text that each reads in his language.
struct Writing {
    Writing(std::string words = "") : words(std::move(words)) {}
    Writing(const char* words) : words(words) {}
    Writing(int textId) : textId(textId) {}
    std::string For(User& reader) const { return textId ? TextFor(reader, textId) : words; }
    LASTS(words, textId)

private:
    std::string words;
    int textId = 0;
};

/// The crop that a guild grows.
struct ServerCrop {
    int id = 0, season = 0, exp = 0;
    bool isHarvest = false;
    long long endsAt = 0;      // of growing, or of the harvest
    std::set<int> broughtInBy; // who has had his reward, by cid: each crop gives a member one
};

struct ServerGuild {
    static constexpr size_t PageSize = 10;
    struct Member {
        int cid = 0;
        eGuildPosition position = eGuildPosition::Member;
        long long joinedAt = 0, seenAt = 0, readAt = 0; // the last: the board
        int donated = 0;                                // points, ever
        uint8_t donationRewards = 0;                    // taken today
        bool tookAttendanceReward = false;              // today
        int quest = 0, questCount = 0;                  // today's; the quest's id is -1 after the last one
        long long day = -1;                             // that "today" is
        int cropExp = 0, cropTotalExp = 0;              // the first for the crop that stands
    };
    struct Post {
        int seq = 0, cid = 0, uid = 0;
        std::string name;
        Writing text;
        long long time = 0;
        int kind = 0; // of the server's own posts
    };

    int id = 0;
    std::string name;
    Writing introduction, notice;
    GuildEmblem emblem = GuildEmblem();
    bool admitsAtOnce = false;
    int exp = 0, points = 0; // the second to spend
    std::vector<Member> members;
    std::vector<Post> posts;                       // the newest first
    std::map<long long, std::set<int>> attendance; // who, by day
    std::map<long long, int> donations;            // points, by day
    std::map<GuildSkillType, int> skills;          // the learned rows
    std::optional<ServerCrop> crop;
    int cropSeason = 0, cropTotalExp = 0;

    Member* Find(int cid);
    Member& Master();
    int Level() const;
    void Tell(World& world, const Protocol* command, const Record& message, int exceptCid = 0) const;
    void TellOfChange(World& world, int exceptCid = 0) const; // their clients ask for it then
    void Write(World& world, const Known& who, const Writing& text, int kind = 0);
    void Donate(World& world, int cid, int points); // for the guild, by a member
};

/// All guilds: `Guilds::In(world)`.
struct Guilds {
    struct Application {
        int seq, cid, guild;
    };
    std::list<ServerGuild> all;
    std::vector<Application> applications;
    std::map<int, int> coins;             // by cid; they stay when the guild is left
    std::map<int, long long> mayJoinFrom; // by cid
    int lastId = 0, lastSeq = 0;

    static Guilds& In(World& world) { return world.Of<Guilds>(); }
    ServerGuild* Of(int cid); // null for one without a guild
    ServerGuild* Find(int id);
    ServerGuild* Find(const std::string& name);
    std::vector<const ServerGuild*> Ranked() const;
    int RankOf(const ServerGuild& guild) const; // from 1

    ServerGuild& Found(World& world, int masterCid, std::string name, const GuildEmblem& emblem, Writing introduction);
    void Admit(World& world, ServerGuild& guild, int cid); // refuses where there is no place, or he has a guild
    void Remove(World& world, ServerGuild& guild, int cid);
    void Forget(World& world, int cid); // who is no more
};

/// The asking player's guild and his place in it; refuses one without a guild, or of a lower rank.
struct OwnGuild {
    explicit OwnGuild(User& user, eGuildPosition atLeast = eGuildPosition::Member);
    ServerGuild& guild;
    ServerGuild::Member& self; // with a fresh day
    ServerGuild* operator->() const { return &guild; }
};

/// A member's today, begun anew if another day has come.
ServerGuild::Member& Today(World& world, const ServerGuild& guild, ServerGuild::Member& member);
/// Counts for the player's quest of the day, and tells his client how far it is ("gq").
void CountForGuild(User& user, eQuestCompleteType type, GSObject& message);
/// For the new day's news: which quest it brings.
void TellOfGuildQuest(User& user, GSObject& message);
/// What that skill of the player's guild adds to an amount, or takes off it.
int GuildShare(User& user, GuildSkillType type, int amount);
/// As member lists have him.
Record DescribedMember(World& world, ServerGuild& guild, const ServerGuild::Member& member);
/// All who see him learn which guild he is in now.
void ShowGuildOf(World& world, int cid);
