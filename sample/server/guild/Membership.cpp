#include "ground/data/texts/CommonUtilWords.h"
#include "sample/server/Basis.h"
#include "sample/server/account/Characters.h"
#include "sample/server/growth/Figures.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/shop/Charge.h"

#include "engine/Text.h"
#include "sample/server/field/PageOf.h"

#include <ranges>

// The player's guild, other guilds to join, and their members

namespace {

Guilds& All(User& user) { return Guilds::In(user.world); }

bool HasPower(eGuildPosition position) { return position >= eGuildPosition::ViceMaster; }

/// A vice master can replace a master who has been offline for a long time.
bool MayTakeOver(World& world, ServerGuild& guild, const ServerGuild::Member& member) {
    const ServerGuild::Member& master = guild.Master();
    const long long days = (world.Now() - master.seenAt) / DayLength;
    return member.position == eGuildPosition::ViceMaster && !WhoPlays(world, master.cid) &&
           days >= Basis(BasisType::GUILD_MASTER_NOCONNECTION_DAYS);
}

/// A guild as shown in lists and search results.
Record Summary(User& reader, ServerGuild& guild) {
    const Known master = FindCharacter(reader.world, guild.Master().cid);
    return Keys({{"1", guild.id}, {"2", guild.name}, {"3", guild.emblem.GetShort()}, {"4", master.character->name},
                 {"5", static_cast<uint8_t>(guild.members.size())}, {"6", guild.introduction.For(reader)},
                 {"7", static_cast<uint8_t>(guild.Level())}, {"8", guild.exp}, {"mc", master.character->cid},
                 {"mu", master.own->uid}});
}

Record Whole(User& reader, ServerGuild& guild) {
    World& world = reader.world;
    const Known master = FindCharacter(world, guild.Master().cid);
    return Keys({{"1", guild.id}, {"2", guild.name}, {"3", guild.emblem.GetShort()}, {"4", master.character->name},
                 {"5", static_cast<uint8_t>(guild.members.size())}, {"6", guild.introduction.For(reader)},
                 {"7", guild.notice.For(reader)}, {"8", static_cast<uint8_t>(guild.Level())}, {"9", guild.exp},
                 {"10", static_cast<int>(ServerDay(world))},
                 {"11", guild.donations[ServerDay(world)]}, {"12", guild.points}, {"14", 1}, {"15", 0},
                 {"17", master.own->uid}, {"18", master.character->cid}});
}

} // namespace

Record DescribedMember(World& world, ServerGuild& guild, const ServerGuild::Member& member) {
    const Known who = FindCharacter(world, member.cid);
    const OwnedCharacter& c = *who.character;
    const bool isOn = WhoPlays(world, c.cid);
    return Keys({{"1", std::string()}, {"2", who.own->uid}, {"3", c.cid}, {"4", c.name}, {"5", c.job}, {"6", c.gender},
                 {"7", c.level}, {"8", guild.emblem.GetShort()}, {"9", static_cast<uint8_t>(member.position)},
                 {"a", member.donated}, {"b", member.donated}, {"c", 0}, {"d", int64_t{member.seenAt}},
                 {"e", static_cast<uint8_t>(isOn)}, {"f", Figures(c).battlePower},
                 {"g", guild.attendance[ServerDay(world)].contains(c.cid)}, {"11", member.cropExp}});
}

// The player's own guild

COMMAND(GUILD_MY) {
    const OwnGuild own(user);
    World& world = user.world;
    reply.PutGSObject("1", Whole(user, own.guild));
    reply.PutByte("2", static_cast<uint8_t>(own.self.position));
    reply.PutInt("3", All(user).coins[own.self.cid]);
    reply.PutInt("4", own.self.donated);
    reply.PutInt("5", 0);
    reply.PutInt("7", own.self.quest);
    reply.PutInt("8", own.self.questCount);
    reply.PutLong("9", DayLength - (world.Now() + ZoneShift) % DayLength);
    const bool hasApplicants = std::ranges::count(All(user).applications, own->id, &Guilds::Application::guild) > 0;
    const bool hasPosts = !own->posts.empty() && own->posts.front().time > own.self.readAt;
    reply.PutInt("10", (hasApplicants && HasPower(own.self.position)) << 5 | hasPosts << 6);
    if (own.self.position == eGuildPosition::Member && ServerDayAt(own.self.joinedAt) == ServerDay(world))
        reply.PutBool("11", true);
    reply.PutBool("12", MayTakeOver(world, own.guild, own.self));
    reply.PutLong("gj", std::max<int64_t>(1, world.Now() - own.self.joinedAt));
}

COMMAND(REQUEST_MY_GUILD_RANK) {
    reply.PutByte("1", static_cast<uint8_t>(std::min(All(user).RankOf(OwnGuild(user).guild), 255)));
}

static GuildEmblem EmblemOf(const Request& request, uint8_t type) {
    GuildEmblem emblem;
    emblem.type = type;
    emblem.iconColor = request.GetByte("2") & 7;
    emblem.icon = request.GetByte("3") & 7;
    emblem.bgColor = request.GetByte("4") & 7;
    emblem.bg = request.GetByte("5") & 7;
    return emblem;
}

static void CheckIntroduction(const std::string& text) {
    if (text.empty() || Text::Length(text) > 64) throw Refused{ResultCode::NOT_VALUE};
}

COMMAND(GUILD_CREATE) {
    Guilds& guilds = All(user);
    const std::string &name = request.GetString("1"), &introduction = request.GetString("7");
    OwnedCharacter& founder = PlayedBy(user);
    if (guilds.Of(founder.cid)) throw Refused{ResultCode::ALREADY_GUILD_MEMBER};
    if (guilds.mayJoinFrom[founder.cid] > user.world.Now() || request.GetByte("6") > 2)
        throw Refused{ResultCode::NOT_VALUE};
    const bool fits = Text::Length(name) >= 2 && Text::Length(name) <= 16;
    if (!fits || HoldsProhibitedWord(name)) throw Refused{ResultCode::NOT_VALUE};
    CheckIntroduction(introduction);
    if (guilds.Find(name)) throw Refused{ResultCode::ALREADY_EXISTS};
    Charge(user, ePayType::ELLY, Basis(BasisType::GUILD_CREATE_GOLD));
    ServerGuild& guild =
        guilds.Found(user.world, founder.cid, name, EmblemOf(request, request.GetByte("6")), introduction);
    const ServerGuild::Member& self = Today(user.world, guild, guild.members.front());
    reply.PutInt("1", guild.id);
    reply.PutInt("2", founder.gold);
    reply.PutShort("7", static_cast<int16_t>(self.quest));
    reply.PutInt("8", self.questCount);
    user.AfterReply([&user, cid = founder.cid] { ShowGuildOf(user.world, cid); });
}

COMMAND(GUILD_CHANGE_EMBLEM) {
    const OwnGuild own(user, eGuildPosition::Master);
    Charge(user, ePayType::DIA, Basis(BasisType::GUILD_CHANGE_EMBLEM_DIA));
    own->emblem = EmblemOf(request, own->emblem.type);
    for (const ServerGuild::Member& each : own->members) ShowGuildOf(user.world, each.cid);
    own->TellOfChange(user.world, own.self.cid);
}

COMMAND(GUILD_CHANGE_INTO) {
    const OwnGuild own(user, eGuildPosition::Master);
    CheckIntroduction(request.GetString("1"));
    own->introduction = request.GetString("1");
    own->TellOfChange(user.world, own.self.cid);
}

COMMAND(GUILD_OUT) {
    const OwnGuild own(user);
    if (own.self.position == eGuildPosition::Master && own->members.size() > 1) throw Refused{ResultCode::NOT_VALUE};
    All(user).Remove(user.world, own.guild, own.self.cid);
}

// Other guilds

COMMAND(GUILD_RANDOM) {
    constexpr size_t most = 10;
    const auto listed = std::make_shared<GSArray>();
    std::vector<ServerGuild*> open;
    for (ServerGuild& each : All(user).all)
        if (std::ssize(each.members) < Basis(BasisType::GUILD_MEMBER_LIMIT)) open.push_back(&each);
    // The list starts at a different guild each time, but guilds that admit players immediately come first.
    const size_t turn = open.empty() ? 0 : static_cast<size_t>(user.world.Now() / 10'000) % open.size();
    std::ranges::rotate(open, open.begin() + static_cast<long>(turn));
    std::ranges::stable_partition(open, &ServerGuild::admitsAtOnce);
    for (ServerGuild* each : open | std::views::take(most)) listed->AddGSObject(Summary(user, *each));
    reply.PutGSArray("1", listed);
}

COMMAND(GUILD_SEARCH) {
    if (ServerGuild* guild = All(user).Find(request.GetString("1"))) reply.PutGSObject("1", Summary(user, *guild));
}

COMMAND(GUILD_INFO) {
    ServerGuild* guild = All(user).Find(request.GetInt("1"));
    if (!guild) throw Refused{ResultCode::CHAR_GUILD_NOT_FOUND};
    reply.PutGSObject("1", Summary(user, *guild));
}

COMMAND(GUILD_JOIN_REQUEST) {
    Guilds& guilds = All(user);
    World& world = user.world;
    const int cid = PlayedBy(user).cid;
    ServerGuild* guild = guilds.Find(request.GetInt("1"));
    if (!guild) throw Refused{ResultCode::CHAR_GUILD_NOT_FOUND};
    if (guilds.Of(cid)) throw Refused{ResultCode::ALREADY_GUILD_MEMBER};
    if (guilds.mayJoinFrom[cid] > world.Now()) throw Refused{ResultCode::NOT_VALUE};
    if (std::ssize(guild->members) >= Basis(BasisType::GUILD_MEMBER_LIMIT))
        throw Refused{ResultCode::GUILD_MEMBER_IS_FULL};
    if (guild->admitsAtOnce)
        return user.AfterReply([&world, id = guild->id, cid] {
            Guilds& all = Guilds::In(world);
            ServerGuild* wanted = all.Find(id);
            if (wanted && !all.Of(cid)) all.Admit(world, *wanted, cid);
        });
    const auto isOwn = [=](const Guilds::Application& each) { return each.cid == cid; };
    if (std::ranges::any_of(guilds.applications,
                            [&](const auto& each) { return isOwn(each) && each.guild == guild->id; }))
        return;
    if (std::ranges::count_if(guilds.applications, isOwn) >= Basis(BasisType::GUILD_REQUEST_LIMIT))
        throw Refused{ResultCode::NOT_VALUE};
    guilds.applications.push_back({++guilds.lastSeq, cid, guild->id});
    guild->TellOfChange(world);
}

COMMAND(GUILD_JOIN_REQUEST_LIST) {
    const auto listed = std::make_shared<GSArray>();
    for (const Guilds::Application& each : All(user).applications)
        if (each.cid == PlayedBy(user).cid)
            if (const ServerGuild* guild = All(user).Find(each.guild))
                listed->AddGSObject(Keys({{"1", each.seq}, {"2", guild->id}, {"3", guild->name}, {"4", 0},
                                          {"5", int{guild->emblem.GetShort()}}}));
    reply.PutGSArray("1", listed);
}

// This command type has no automatic reply, but the client expects one.
COMMAND(GUILD_JOIN_REQUEST_CANCEL) {
    std::erase_if(All(user).applications, [&, cid = PlayedBy(user).cid](const Guilds::Application& each) {
        return each.cid == cid && each.seq == request.GetInt("1");
    });
    user.Send(Protocol::GUILD_JOIN_REQUEST_CANCEL, Keys({}));
}

// Members

COMMAND(GUILD_REQUEST_LIST) {
    const OwnGuild own(user, eGuildPosition::ViceMaster);
    const auto listed = std::make_shared<GSArray>();
    for (const Guilds::Application& each : All(user).applications) {
        const Known who = each.guild == own->id ? FindCharacter(user.world, each.cid) : Known{};
        if (!who) continue;
        const OwnedCharacter& c = *who.character;
        listed->AddGSObject(Keys({{"1", each.seq}, {"2", who.own->uid}, {"3", c.cid}, {"4", c.name}, {"5", c.job},
                                  {"6", c.gender}, {"7", c.level}}));
    }
    reply.PutGSArray("1", listed);
}

COMMAND(GUILD_REQUEST_PROC) {
    const OwnGuild own(user, eGuildPosition::ViceMaster);
    auto& waiting = All(user).applications;
    const auto found = std::ranges::find_if(waiting, [&](const Guilds::Application& each) {
        return each.guild == own->id && each.seq == request.GetInt("1");
    });
    if (found == waiting.end()) throw Refused{ResultCode::NOT_EXISTS};
    const int cid = found->cid;
    if (request.GetByte("2") == 1) All(user).Admit(user.world, own.guild, cid);
    else waiting.erase(found);
}

COMMAND(GUILD_MY_MEMBER) {
    const OwnGuild own(user);
    std::vector<ServerGuild::Member> wanted = own->members;
    const auto isAway = [&](const ServerGuild::Member& each) { return !WhoPlays(user.world, each.cid); };
    const auto all = wanted.size(), active = all - static_cast<size_t>(std::ranges::count_if(wanted, isAway));
    std::ranges::stable_sort(wanted, std::greater(), &ServerGuild::Member::position);
    const bool onlyOnline = request.GetBool("3");
    if (onlyOnline) std::erase_if(wanted, isAway);
    const auto [page, hasNext] =
        onlyOnline ? PageOf(wanted, 0, wanted.size()) : PageOf(wanted, request.GetInt("1") - 1, ServerGuild::PageSize);
    const auto listed = std::make_shared<GSArray>();
    for (const ServerGuild::Member& each : page) listed->AddGSObject(DescribedMember(user.world, own.guild, each));
    reply.PutGSArray("1", listed);
    reply.PutByte("2", hasNext);
    if (!request.GetBool("2")) return;
    reply.PutByte("3", static_cast<uint8_t>(all));
    reply.PutByte("4", static_cast<uint8_t>(active));
}

static ServerGuild::Member& Other(const OwnGuild& own, int cid) {
    ServerGuild::Member* member = own->Find(cid);
    if (!member || member == &own.self) throw Refused{ResultCode::NOT_EXISTS};
    return *member;
}

COMMAND(GUILD_GRANT_PART_MASTER) {
    const OwnGuild own(user, eGuildPosition::Master);
    ServerGuild::Member& member = Other(own, request.GetInt("3"));
    const bool promotes = request.GetByte("1") == 1;
    const auto vices = std::ranges::count(own->members, eGuildPosition::ViceMaster, &ServerGuild::Member::position);
    if (promotes && vices >= Basis(BasisType::GUILD_PART_MASTER_LIMIT)) throw Refused{ResultCode::NOT_VALUE};
    member.position = promotes ? eGuildPosition::ViceMaster : eGuildPosition::Member;
    static constexpr int viceMaster = 30143;
    if (promotes) own->Write(user.world, FindCharacter(user.world, member.cid), "", viceMaster);
    own->TellOfChange(user.world, own.self.cid);
}

static void HandOver(World& world, ServerGuild& guild, ServerGuild::Member& from, ServerGuild::Member& to) {
    static constexpr int newMaster = 30144;
    from.position = eGuildPosition::Member;
    to.position = eGuildPosition::Master;
    guild.Write(world, FindCharacter(world, to.cid), "", newMaster);
}

COMMAND(GUILD_MASTER_CHANGE) {
    const OwnGuild own(user, eGuildPosition::Master);
    HandOver(user.world, own.guild, own.self, Other(own, request.GetInt("2")));
    own->TellOfChange(user.world, own.self.cid);
}

COMMAND(GUILD_MASTER_GET) {
    const OwnGuild own(user, eGuildPosition::ViceMaster);
    if (!MayTakeOver(user.world, own.guild, own.self)) throw Refused{ResultCode::NOT_VALUE};
    HandOver(user.world, own.guild, own->Master(), own.self);
    own->TellOfChange(user.world, own.self.cid);
}

COMMAND(GUILD_MEMBER_KICK) {
    static constexpr uint8_t removed = 1;
    const OwnGuild own(user, eGuildPosition::Master);
    const int cid = Other(own, request.GetInt("2")).cid;
    All(user).Remove(user.world, own.guild, cid);
    if (User* other = WhoPlays(user.world, cid)) other->Send(Protocol::GUILD_MESSAGE, Keys({{"1", removed}}));
}
