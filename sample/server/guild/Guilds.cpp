/*
 * Keeps all guilds with their members, and connects them to currencies, quests and what players
 * are shown. OwnGuild is the usual way in for a command: it finds the player's guild, renews the
 * daily fields and checks the position. Members come and go through Found, Admit and Remove, which
 * also clear up applications and set waiting times where needed. Coins and waiting times are
 * stored by character id outside the guild, so they outlast a membership.
 */
#include "sample/server/guild/Guilds.h"

#include "engine/Text.h"
#include "ground/data/tables/guild/GuildQuestData.h"
#include "ground/data/tables/guild/GuildStatusData.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "sample/server/Basis.h"
#include "sample/server/account/Pay.h"
#include "sample/server/shop/Charge.h"

// One guild

ServerGuild::Member* ServerGuild::Find(int cid) {
    const auto found = std::ranges::find(members, cid, &Member::cid);
    // The pointer leads into members, so it must not be kept across a change of that list.
    return found == members.end() ? nullptr : &*found;
}

// Falls back to the first member if nobody is master, which happens in Remove until a successor is
// named. There must be at least one member.
ServerGuild::Member& ServerGuild::Master() {
    const auto found = std::ranges::find(members, eGuildPosition::Master, &Member::position);
    return found == members.end() ? members.front() : *found;
}

int ServerGuild::Level() const {
    // The last row that is reached wins, so the table has to be in rising order. With rows at 0,
    // 100 and 300 for levels 1 to 3, 150 experience gives level 2.
    int level = 1;
    for (const GuildStatusData& row : SampleTable<&GuildStatusData::level>().Rows())
        if (row.exppoint <= exp) level = row.level;
    return level;
}

void ServerGuild::Tell(World& world, const Protocol* command, const Record& message, int exceptCid) const {
    TellMembers(world, members, command, message, exceptCid);
}

void ServerGuild::TellOfChange(World& world, int exceptCid) const {
    static constexpr uint8_t changed = 2;
    Tell(world, Protocol::GUILD_MESSAGE, Keys({{"1", changed}}), exceptCid);
}

void ServerGuild::Write(World& world, const Known& who, const Writing& text, int kind) {
    // Inserting at the front keeps the newest post first, which GUILD_BOARD_WRITE relies on. The
    // numbers come from one counter for all guilds, so a post's number is not its place on the
    // board.
    posts.insert(posts.begin(), {.seq = ++Guilds::In(world).lastSeq, .cid = who.character->cid, .uid = who.own->uid,
                                 .name = who.character->name, .text = text, .time = world.Now(), .kind = kind});
}

// Points can be spent later, while the experience decides level and rank. The sum of the day
// serves the donation rewards and the Hot ranking. The giver is left out of the message to the
// members.
void ServerGuild::Donate(World& world, int cid, int given) {
    points += given;
    exp += given;
    donations[ServerDay(world)] += given;
    if (Member* member = Find(cid)) member->donated += given;
    TellOfChange(world, cid);
}

// All guilds

ServerGuild* Guilds::Of(int cid) {
    // A character does not know its guild, so all member lists are searched. The first match is
    // enough as long as nobody is in two guilds, which Admit makes sure of.
    for (ServerGuild& each : all)
        if (each.Find(cid)) return &each;
    return nullptr;
}
ServerGuild* Guilds::Find(int id) {
    for (ServerGuild& each : all)
        if (each.id == id) return &each;
    return nullptr;
}
ServerGuild* Guilds::Find(const std::string& name) {
    // Upper and lower case are treated alike, so two names that differ only in case mean the same
    // guild.
    for (ServerGuild& each : all)
        if (Text::EqualsIgnoreCase(each.name, name)) return &each;
    return nullptr;
}

std::vector<const ServerGuild*> Guilds::Ranked() const {
    std::vector<const ServerGuild*> ranked;
    for (const ServerGuild& each : all) ranked.push_back(&each);
    std::ranges::stable_sort(ranked, std::greater(), &ServerGuild::exp);
    return ranked;
}
int Guilds::RankOf(const ServerGuild& guild) const {
    // Compares addresses, so the guild must be the one stored in all and not a copy. Guilds with
    // equal experience keep their order in all and still get different ranks.
    const auto ranked = Ranked();
    return static_cast<int>(std::ranges::find(ranked, &guild) - ranked.begin()) + 1;
}

ServerGuild& Guilds::Found(World& world, int masterCid, std::string name, const GuildEmblem& emblem,
                           Writing introduction) {
    // Neither the name nor the master's present membership is checked here, so callers have to do
    // that first.
    ServerGuild& guild = all.emplace_back();
    guild.id = ++lastId;
    guild.name = std::move(name);
    guild.introduction = std::move(introduction);
    guild.emblem = emblem;
    guild.members.push_back(
        {.cid = masterCid, .position = eGuildPosition::Master, .joinedAt = world.Now(), .seenAt = world.Now()});
    std::erase_if(applications, [=](const Application& each) { return each.cid == masterCid; });
    return guild;
}

void Guilds::Admit(World& world, ServerGuild& guild, int cid) {
    static constexpr int joined = 30141;
    static constexpr uint8_t admitted = 0;
    const Known who = FindCharacter(world, cid);
    if (!who) throw Refused{ResultCode::NOT_EXISTS};
    if (Of(cid)) throw Refused{ResultCode::ALREADY_GUILD_MEMBER};
    if (std::ssize(guild.members) >= Basis(BasisType::GUILD_MEMBER_LIMIT))
        throw Refused{ResultCode::GUILD_MEMBER_IS_FULL};
    // Removes the character's applications to other guilds as well, since it can no longer join
    // them. Nothing has been changed before this point, so the refusals above leave no trace.
    std::erase_if(applications, [=](const Application& each) { return each.cid == cid; });
    guild.members.push_back({.cid = cid, .joinedAt = world.Now(), .seenAt = world.Now()});
    guild.Write(world, who, "", joined);
    if (User* user = WhoPlays(world, cid)) user->Send(Protocol::GUILD_MESSAGE, Keys({{"1", admitted}}));
    // Looks up the guild by cid, so it has to run after the member was added.
    ShowGuildOf(world, cid);
    guild.TellOfChange(world, cid);
}

void Guilds::Remove(World& world, ServerGuild& guild, int cid) {
    static constexpr int left = 30142;
    static constexpr long long wait = DayLength + 10'000;
    // A deleted character may no longer be found, and then no entry is written.
    if (const Known who = FindCharacter(world, cid)) guild.Write(world, who, "", left);
    std::erase_if(guild.members, [=](const ServerGuild::Member& each) { return each.cid == cid; });
    // The wait is DayLength plus ten seconds, and applies whether the member left or was put out.
    mayJoinFrom[cid] = world.Now() + wait;
    ShowGuildOf(world, cid);
    guild.TellOfChange(world);
    // The empty case comes first because Master() needs a member. Removing the guild from all
    // destroys it, so the caller's reference is dead after this. If members remain but none is
    // master, the one with the highest position takes over, and among equals the first in the
    // list.
    if (guild.members.empty()) {
        std::erase_if(applications, [&](const Application& each) { return each.guild == guild.id; });
        all.remove_if([&](const ServerGuild& each) { return &each == &guild; });
    } else if (guild.Master().position != eGuildPosition::Master) // the master's character was deleted
        std::ranges::max_element(guild.members, {}, &ServerGuild::Member::position)->position = eGuildPosition::Master;
}

void Guilds::Forget(World& world, int cid) {
    if (ServerGuild* guild = Of(cid)) Remove(world, *guild, cid);
    // The exchange empties the list and loops over the old content, so applications can be put
    // back during the loop. They keep their order. Guilds that lose one are told.
    for (const Application& each : std::exchange(applications, {})) {
        ServerGuild* guild = Find(each.guild);
        if (each.cid != cid) applications.push_back(each);
        else if (guild) guild->TellOfChange(world);
    }
    coins.erase(cid);
    // Has to follow Remove, which sets a waiting time for this very cid.
    mayJoinFrom.erase(cid);
}

// self is looked up in guild, so guild must be declared before it in the class, as members are
// initialised in that order. The daily fields are renewed even if the position is then too low.
OwnGuild::OwnGuild(User& user, eGuildPosition atLeast)
    : guild([&]() -> ServerGuild& {
          if (ServerGuild* own = Guilds::In(user.world).Of(PlayedBy(user).cid)) return *own;
          throw Refused{ResultCode::CHAR_GUILD_NOT_FOUND};
      }()),
      self(Today(user.world, guild, *guild.Find(PlayedBy(user).cid))) {
    if (self.position < atLeast) throw Refused{ResultCode::NOT_VALUE};
}

// Guild coins are paid and spent like any currency.

static const Giving giveCoins(E_GIFT_TYPE::GUILD_COIN, [](User& user, const GiftData& gift) {
    // operator[] starts a character without coins at 0. The reference lets the sum be stored and
    // reported in one step.
    int& coins = Guilds::In(user.world).coins[PlayedBy(user).cid];
    return WireRecords::GainedCurrency(gift.Kind(), gift.item_count, coins += gift.item_count);
});
static int& CoinsOf(User& user) { return Guilds::In(user.world).coins[PlayedBy(user).cid]; }
// The last function only subtracts. It expects the price to have been compared with the funds
// before.
static const Purse coinPurse(
    ePayType::GUILD_COIN,
    [](User& user) { return Purse::Funds{CoinsOf(user), ResultCode::NOT_ENOUGHT_MY_GUILD_POINT}; },
    [](User& user, int price) { CoinsOf(user) -= price; });

// Daily quests

static int FirstQuest(const ServerGuild& guild) {
    // The first row for the guild's type in table order is the start of its quests.
    for (const GuildQuestData& quest : SampleTable<&GuildQuestData::guild_quest_id>().Rows())
        if (quest.guild_attr == guild.emblem.type) return quest.guild_quest_id;
    return -1;
}

ServerGuild::Member& Today(World& world, const ServerGuild& guild, ServerGuild::Member& member) {
    // The exchange stores today and returns the day stored before, so the first call of a day
    // resets the fields and later calls return at once. Code that reads the daily fields must come
    // through here first, or it may see those of an earlier day.
    if (std::exchange(member.day, ServerDay(world)) == ServerDay(world)) return member;
    member.donationRewards = 0;
    member.tookAttendanceReward = false;
    member.quest = FirstQuest(guild);
    member.questCount = 0;
    return member;
}

void CountForGuild(User& user, eQuestCompleteType type, GSObject& message) {
    ServerGuild* guild = Guilds::In(user.world).Of(PlayedBy(user).cid);
    if (!guild) return;
    ServerGuild::Member& self = Today(user.world, *guild, *guild->Find(PlayedBy(user).cid));
    const auto* quest = SampleTable<&GuildQuestData::guild_quest_id>().Find(self.quest);
    if (!quest || eQuestCompleteType{quest->guild_quest_type} != type) return;
    // Stops at the required count: a further kill at 10 of 10 leaves 10, until the reward is taken
    // and the next quest begins.
    self.questCount = std::min(self.questCount + 1, quest->guild_quest_count);
    message.PutInt("gq", self.questCount);
}

// Here gq is the id of the quest, as a short. CountForGuild uses the same key for the progress, as
// an int.
void TellOfGuildQuest(User& user, GSObject& message) {
    if (ServerGuild* guild = Guilds::In(user.world).Of(PlayedBy(user).cid))
        message.PutShort("gq", static_cast<int16_t>(Today(user.world, *guild, *guild->Find(PlayedBy(user).cid)).quest));
}

ON_FIELD(Kill, CountKillForGuild) { CountForGuild(user, eQuestCompleteType::HUNT, message); }

// What others see of a player's guild, and what the player gets on joining

ON_FIELD(Describe, ShowGuild) {
    Guilds& guilds = Guilds::In(user.world);
    const ServerGuild* guild = guilds.Of(PlayedBy(user).cid);
    if (!guild) return;
    const Record look = message.GetGSObject("a");
    look->PutString("g", guild->name);
    look->PutShort("e", guild->emblem.GetShort());
    // Sent as one byte, so ranks above 255 are shown as 255. Without the limit, 256 would become
    // 0.
    look->PutByte("g_h", static_cast<uint8_t>(std::min(guilds.RankOf(*guild), 255)));
}

// Does nothing if nobody is playing the character or it is in no room. After leaving a guild, the
// name is empty and the emblem 0, which takes the old one off the display.
void ShowGuildOf(World& world, int cid) {
    User* user = WhoPlays(world, cid);
    Room* room = user ? Room::Find(*user) : nullptr;
    if (!room) return;
    const ServerGuild* guild = Guilds::In(world).Of(cid);
    room->Tell(Protocol::GUILD_JOIN_BROADCAST,
               Keys({{"1", cid}, {"2", guild ? guild->name : ""}, {"3", guild ? guild->emblem.GetShort() : int16_t{}}}),
               user);
}

/// The client requests that the players nearby are shown its guild.
COMMAND(GUILD_JOIN_BROADCAST) {
    if (request.GetInt("1")) ShowGuildOf(user.world, PlayedBy(user).cid);
}

ON_FIELD(Join, TellOfOwnGuild) {
    World& world = user.world;
    Guilds& guilds = Guilds::In(world);
    const int cid = PlayedBy(user).cid;
    const Record character = message.GetGSObject("1");
    // A character that has not left a guild gets an entry of 0 here. The wait is then negative and
    // is not sent.
    if (const long long wait = guilds.mayJoinFrom[cid] - world.Now(); wait > 0)
        character->PutInt("gt", static_cast<int>(wait));
    ServerGuild* guild = guilds.Of(cid);
    if (!guild) return;
    const ServerGuild::Member& self = Today(world, *guild, *guild->Find(cid));
    // Time since joining, in t, is at least 1 even at the very moment of joining. The daily values
    // are current because Today ran just before.
    character->PutGSObject(
        "g", Keys({{"1", guild->id}, {"2", guild->name}, {"3", guild->emblem.GetShort()},
                   {"4", static_cast<uint8_t>(self.position)}, {"5", self.donationRewards}, {"6", guilds.coins[cid]},
                   {"7", self.donated}, {"8", 0}, {"9", int64_t{}}, {"a", int64_t{}},
                   {"11", static_cast<int16_t>(self.quest)}, {"12", self.questCount},
                   {"t", std::max<int64_t>(1, world.Now() - self.joinedAt)}}));
}

ON_FIELD(PutAway, RememberWhenMemberWasSeen) {
    if (ServerGuild* guild = Guilds::In(user.world).Of(PlayedBy(user).cid))
        guild->Find(PlayedBy(user).cid)->seenAt = user.world.Now();
}
