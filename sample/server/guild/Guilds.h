#pragma once
#include "game/guild/GuildData.h"
#include "ground/data/tables/guild/GuildSkillData.h"
#include "sample/server/account/Texts.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/social/Friendships.h"

#include <set>

enum class eQuestCompleteType : int;

/// A player's own text, or a simulated player's, which is translated into each reader's language.
struct Writing {
    Writing(std::string words = "") : words(std::move(words)) {}
    Writing(const char* words) : words(words) {}
    Writing(int textId) : textId(textId) {}
    std::string For(User& reader) const { return textId ? TextFor(reader, textId) : words; }
    SAVED_FIELDS(words, textId)

private:
    std::string words;
    int textId = 0;
};

/// The crop that a guild grows.
struct ServerCrop {
    int id = 0, season = 0, exp = 0;
    bool isHarvest = false;
    long long endsAt = 0;      // of growing, or of the harvest
    std::set<int> broughtInBy; // cids of the members who already got their reward for this crop
};

struct ServerGuild {
    static constexpr size_t PageSize = 10;
    struct Member {
        int cid = 0;
        eGuildPosition position = eGuildPosition::Member;
        long long joinedAt = 0, seenAt = 0, readAt = 0; // readAt: when the member last read the guild board
        int donated = 0;                                // points in total
        uint8_t donationRewards = 0;                    // claimed today
        bool tookAttendanceReward = false;              // today
        int quest = 0, questCount = 0;                  // today's; quest is -1 after the last one
        long long day = -1;                             // the day that "today" means
        int cropExp = 0, cropTotalExp = 0;              // cropExp: for the current crop
    };
    struct Post {
        int seq = 0, cid = 0, uid = 0;
        std::string name;
        Writing text;
        long long time = 0;
        int kind = 0; // the kind of post, if the server wrote it
    };

    int id = 0;
    std::string name;
    Writing introduction, notice;
    GuildEmblem emblem = GuildEmblem();
    bool admitsAtOnce = false;
    int exp = 0, points = 0; // points: to spend
    std::vector<Member> members;
    std::vector<Post> posts;                       // newest first
    std::map<long long, std::set<int>> attendance; // cids by day
    std::map<long long, int> donations;            // points by day
    std::map<GuildSkillType, int> skills;          // row ids
    std::optional<ServerCrop> crop;
    int cropSeason = 0, cropTotalExp = 0;

    Member* Find(int cid);
    Member& Master();
    int Level() const;
    void Tell(World& world, const Protocol* command, const Record& message, int exceptCid = 0) const;
    void TellOfChange(World& world, int exceptCid = 0) const; // the clients then request the guild's data
    void Write(World& world, const Known& who, const Writing& text, int kind = 0);
    void Donate(World& world, int cid, int points); // gives the guild points from this member
};

/// All guilds: `Guilds::In(world)`.
struct Guilds {
    struct Application {
        int seq, cid, guild;
    };
    std::list<ServerGuild> all;
    std::vector<Application> applications;
    std::map<int, int> coins;             // by cid; kept after leaving the guild
    std::map<int, long long> mayJoinFrom; // by cid
    int lastId = 0, lastSeq = 0;

    static Guilds& In(World& world) { return world.Of<Guilds>(); }
    ServerGuild* Of(int cid); // null if in no guild
    ServerGuild* Find(int id);
    ServerGuild* Find(const std::string& name);
    std::vector<const ServerGuild*> Ranked() const;
    int RankOf(const ServerGuild& guild) const; // from 1

    ServerGuild& Found(World& world, int masterCid, std::string name, const GuildEmblem& emblem, Writing introduction);
    void Admit(World& world, ServerGuild& guild, int cid); // refuses if full or already in a guild
    void Remove(World& world, ServerGuild& guild, int cid);
    void Forget(World& world, int cid); // for a deleted character
};

/// The user's guild and membership. Refuses users without a guild or below that rank.
struct OwnGuild {
    explicit OwnGuild(User& user, eGuildPosition atLeast = eGuildPosition::Member);
    ServerGuild& guild;
    ServerGuild::Member& self; // updated for today
    ServerGuild* operator->() const { return &guild; }
};

/// The member's data for today, reset if a new day has begun.
ServerGuild::Member& Today(World& world, const ServerGuild& guild, ServerGuild::Member& member);
/// Counts an action for the player's daily guild quest, and writes the progress into `message` ("gq").
void CountForGuild(User& user, eQuestCompleteType type, GSObject& message);
/// Writes the player's guild quest for the new day into `message` ("gq").
void TellOfGuildQuest(User& user, GSObject& message);
/// How much this skill of the player's guild adds to the amount, or subtracts from it.
int GuildShare(User& user, GuildSkillType type, int amount);
/// A member in the format of member lists.
Record DescribedMember(World& world, ServerGuild& guild, const ServerGuild::Member& member);
/// Shows the player's current guild to everyone nearby.
void ShowGuildOf(World& world, int cid);
