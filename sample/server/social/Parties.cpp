#include "sample/server/social/Parties.h"

#include "engine/Text.h"
#include "game/party/E_PARTY_INVITE_FAIL.h"
#include "sample/server/dungeon/PartyRuns.h"
#include "sample/server/field/Channels.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/housing/House.h"
#include "sample/server/quests/Quests.h"

using enum E_PARTY_INVITE_FAIL;

static constexpr int FirstLevel = 3;            // minimum level
static constexpr long long InvitedFor = 60'000; // milliseconds
static constexpr double KeptFor = 60;           // seconds

ServerParty::Member* ServerParty::Find(int cid) {
    const auto found = std::ranges::find(members, cid, &Member::cid);
    return found == members.end() ? nullptr : &*found;
}

bool ServerParty::Has(int cid) const { return std::ranges::find(members, cid, &Member::cid) != members.end(); }

void ServerParty::Tell(World& world, const Protocol* command, const Record& message, int exceptCid) const {
    TellMembers(world, members, command, message, exceptCid);
}

ServerParty* Parties::Of(User& user) {
    const int cid = PlayedBy(user).cid;
    for (auto& [id, party] : user.world.Of<Parties>().open)
        if (party.Has(cid)) return &party;
    return nullptr;
}

void Parties::Remove(World& world, ServerParty& party, int cid, const Protocol* command, int exceptCid) {
    std::erase_if(party.members, [=](const ServerParty::Member& each) { return each.cid == cid; });
    if (party.members.empty()) {
        world.Of<Parties>().open.erase(int{party.id});
        return;
    }
    const auto message = Keys({{"1", cid}});
    if (party.leader == cid) {
        const auto next = std::ranges::find(party.members, 0, &ServerParty::Member::lostAt);
        party.leader = (next == party.members.end() ? party.members.front() : *next).cid;
        message->PutInt("2", party.leader);
    }
    party.Tell(world, command, message, exceptCid);
}

// Members get the full data of a new member, and later only changes.

static Record DescribedMember(User& user) {
    const OwnedCharacter& c = PlayedBy(user);
    return Keys({{"1", c.cid}, {"2", c.level}, {"3", c.job}, {"4", c.gender}, {"5", c.name}, {"6", c.hp},
                 {"7", c.MaxHp()}, {"8", Belongings::Of(user).uid}});
}

static void TellChanges(World& world, const ServerParty& party, ServerParty::Member& member) {
    User* user = WhoPlays(world, member.cid);
    if (!user) return;
    const Record now = DescribedMember(*user), before = std::exchange(member.known, now);
    const auto tell = [&](uint8_t kind, const char* key, const auto& value) {
        party.Tell(world, Protocol::RESULT_PARTY_UPDATE_CHAR, Keys({{"1", member.cid}, {"2", kind}, {key, value}}),
                   member.cid);
    };
    enum : uint8_t { Job = 1, Level, Death, Revival, Rename };
    if (now->GetByte("3") != before->GetByte("3")) tell(Job, "4", now->GetByte("3"));
    if (now->GetShort("2") != before->GetShort("2")) tell(Level, "3", now->GetShort("2"));
    if (now->GetString("5") != before->GetString("5")) tell(Rename, "6", now->GetString("5"));
    if (const int hp = now->GetInt("6"); hp != before->GetInt("6")) tell(hp > 0 ? Revival : Death, "5", hp);
}

ServerParty& Parties::Found(User& user) {
    World& world = user.world;
    Parties& parties = world.Of<Parties>();
    ServerParty& party = parties.open[++parties.lastId];
    party.id = parties.lastId;
    party.leader = PlayedBy(user).cid;
    party.members.push_back({party.leader, DescribedMember(user)});
    if (!std::exchange(parties.watches, true))
        world.Every(0.5, &parties, [&world, &parties] {
            for (auto& [id, each] : parties.open)
                for (ServerParty::Member& member : each.members) TellChanges(world, each, member);
        });
    return party;
}

/// Writes the party's data for a player who joins.
static void Describe(World& world, const ServerParty& party, int toCid, GSObject& message) {
    const auto members = std::make_shared<GSArray>();
    for (const auto& each : party.members) {
        User* member = WhoPlays(world, each.cid);
        if (each.cid != toCid) members->AddGSObject(member ? DescribedMember(*member) : each.known);
    }
    message.PutGSArray("1", members);
    if (!party.name.empty()) message.PutString("2", party.name);
    message.PutInt("3", party.leader);
}

ON_FIELD(PutAway, LeaveTheParty) {
    World& world = user.world;
    const int cid = PlayedBy(user).cid;
    ServerParty* party = Parties::Of(user);
    if (!party) return;
    const bool wasCutOff = !user.inGame;
    if (!wasCutOff || party->members.size() == 1)
        return Parties::Remove(world, *party, cid, Protocol::RESULT_PARTY_AWAY);
    const long long lostAt = party->Find(cid)->lostAt = world.Now();
    world.After(KeptFor, &world.Of<Parties>(), [&world, id = party->id, cid, lostAt] {
        auto& open = world.Of<Parties>().open;
        const auto left = open.find(id);
        const ServerParty::Member* member = left == open.end() ? nullptr : left->second.Find(cid);
        if (member && member->lostAt == lostAt)
            Parties::Remove(world, left->second, cid, Protocol::RESULT_PARTY_AWAY);
    });
}

/// After a lost connection, the client has forgotten the party.
ON_FIELD(Enter, ReturnToTheParty) {
    const int cid = PlayedBy(user).cid;
    ServerParty* party = Parties::Of(user);
    if (!party || !std::exchange(party->Find(cid)->lostAt, 0)) return;
    for (const ServerParty::Member& each : party->members)
        if (User* member = WhoPlays(user.world, each.cid); member && ChannelOf(*member) != ChannelOf(user))
            return Parties::Remove(user.world, *party, cid, Protocol::RESULT_PARTY_AWAY, cid);
    const Record described = Keys({{"4", party->id}});
    Describe(user.world, *party, cid, *described);
    user.Send(Protocol::REQUEST_PARTY_REQUEST_ACCEPT, described);
}

/// A monster killed by one member counts for the quests of all members in the room. If several members are rewarded for
/// the same death, it still counts once. Dungeon runs do this themselves.
ON_FIELD(Kill, CountForTheParty) {
    const ServerParty* party = PartyRun::Find(user) ? nullptr : Parties::Of(user);
    if (!party) return;
    Room& room = Room::Of(user);
    const int slainKind = message.GetInt("id");
    for (const ServerParty::Member& each : party->members)
        if (User* member = each.cid == PlayedBy(user).cid ? nullptr : room.Member(each.cid);
            member && Monsters::Of(room).CountsFor(each.cid, slainKind))
            CountKillFor(*member, slainKind);
}

// Requests. Refusals contain the reason.

static void RefuseInvite(GSObject& reply, E_PARTY_INVITE_FAIL reason, const ResultCode* code = ResultCode::NOT_VALUE) {
    reply.PutByte("0", code->Key);
    reply.PutInt("1", static_cast<int>(reason));
}

static ServerParty* LedBy(User& user) {
    ServerParty* party = Parties::Of(user);
    return party && party->leader == PlayedBy(user).cid ? party : nullptr;
}

COMMAND(REQUEST_PARTY_CREATE) {
    if (PlayedBy(user).level < FirstLevel) return RefuseInvite(reply, TARGET_USER_TUTORIAL);
    if (Parties::Of(user)) return RefuseInvite(reply, ALEARDY_IN_PARTY);
    reply.PutInt("1", Parties::Found(user).id);
}

COMMAND(REQUEST_PARTY_AWAY) {
    ServerParty* party = Parties::Of(user);
    if (!party) return RefuseInvite(reply, PARTY_NOT_FOUND, ResultCode::NOT_EXISTS);
    Parties::Remove(user.world, *party, PlayedBy(user).cid, Protocol::RESULT_PARTY_AWAY);
}

COMMAND(REQUEST_PARTY_KICK_USER) {
    const int cid = request.GetInt("1"), own = PlayedBy(user).cid;
    ServerParty* party = LedBy(user);
    if (!party || cid == own || !party->Has(cid)) return RefuseInvite(reply, UNKNOWN_REASON);
    reply.PutInt("1", cid);
    if (User* kicked = WhoPlays(user.world, cid)) kicked->Send(Protocol::RESULT_PARTY_KICK_USER, Keys({{"1", cid}}));
    party->invited.erase(cid);
    party->removed.insert(cid);
    Parties::Remove(user.world, *party, cid, Protocol::RESULT_PARTY_KICK_USER, own);
}

COMMAND(REQUEST_PARTY_CHANGE_NAME) {
    constexpr int longest = 20;
    ServerParty* party = LedBy(user);
    const std::string& name = request.GetString("1");
    if (!party || name.empty() || Text::Length(name) > longest) return RefuseInvite(reply, UNKNOWN_REASON);
    party->name = name;
    reply.PutString("1", party->name);
    party->Tell(user.world, Protocol::REQUEST_PARTY_CHANGE_NAME, Keys({{"1", party->name}}), PlayedBy(user).cid);
}

static int MapOf(User& member) {
    Account* host = House::VisitedBy(member);
    return host ? host->Of<House>().map : PlayedBy(member).map;
}

COMMAND(REQUEST_PARTY_GET_MAP) {
    const auto maps = std::make_shared<GSArray>();
    if (const ServerParty* party = Parties::Of(user))
        for (const auto& each : party->members)
            if (User* member = WhoPlays(user.world, each.cid))
                maps->AddGSObject(Keys({{"1", each.cid}, {"2", MapOf(*member)}}));
    reply.PutGSArray("1", maps);
}

COMMAND(REQUEST_PARTY_GOTO_PLAYER) {
    const ServerParty* party = Parties::Of(user);
    const int cid = request.GetInt("1");
    if (!party || !party->Has(cid)) return RefuseInvite(reply, PARTY_NOT_FOUND);
    User* member = WhoPlays(user.world, cid);
    if (!member) return reply.PutInt("1", static_cast<int>(USER_NOT_BEING_CONNECTED));
    reply.PutInt("2", MapOf(*member));
    if (Account* host = House::VisitedBy(*member)) reply.PutInt("3", host->Of<Belongings>().uid);
}

COMMAND(REQUEST_PARTY_PROMOTE_CHAT) {
    ServerParty* party = Parties::Of(user);
    if (!party) return;
    party->isPromoted = true;
    const OwnedCharacter& own = PlayedBy(user);
    const auto line = Keys({{"1", own.cid}, {"2", Belongings::Of(user).uid}, {"3", party->id},
                            {"5", user.account->id}, {"6", own.name}, {"7", static_cast<int>(party->members.size())}});
    if (!party->name.empty()) line->PutString("4", party->name);
    for (User& each : user.world.users)
        if (Room::Find(each)) each.Send(Protocol::REQUEST_PARTY_PROMOTE_CHAT, line);
    user.Send(Protocol::RESULT_PARTY_PROMOTE_CHAT, Keys({}));
}

// Invitations

static User* Invited(World& world, const Request& request) {
    if (!request.ContainsKey("3")) return WhoPlays(world, request.GetInt("1"));
    for (User& each : world.users)
        if (Room::Find(each) && Text::EqualsIgnoreCase(PlayedBy(each).name, request.GetString("3"))) return &each;
    return nullptr;
}

COMMAND(REQUEST_PARTY_REQUEST) {
    User* target = Invited(user.world, request);
    ServerParty* party = Parties::Of(user);
    if (!target) return RefuseInvite(reply, USER_NOT_BEING_CONNECTED);
    if (!Room::Find(*target)) return RefuseInvite(reply, NOT_IN_FIELD_MAP);
    const int cid = PlayedBy(*target).cid;
    if (target == &user || (party && party->members.size() >= ServerParty::Most))
        return RefuseInvite(reply, UNKNOWN_REASON);
    if (PlayedBy(*target).level < FirstLevel) return RefuseInvite(reply, TARGET_USER_TUTORIAL);
    if (const ServerParty* other = Parties::Of(*target); other && (other == party || other->members.size() > 1))
        return RefuseInvite(reply, ALEARDY_IN_PARTY);

    if (!party) party = &Parties::Found(user);
    party->invited[cid] = user.world.Now() + InvitedFor;
    party->removed.erase(cid);
    reply.PutInt("1", party->id);
    const OwnedCharacter& own = PlayedBy(user);
    const auto invitation =
        Keys({{"1", Belongings::Of(user).uid}, {"2", own.cid}, {"3", own.name}, {"4", Room::Of(user).id},
              {"5", party->id}, {"6", user.account->id}});
    if (ChannelOf(*target) != ChannelOf(user)) invitation->PutInt("7", ChannelOf(user));
    target->Send(Protocol::RESULT_PARTY_REQUEST, invitation);
}

/// Whether the request names a member's account id. Phones learn it when they hear of the party nearby.
static bool HasHeardOf(World& world, const ServerParty& party, const Request& request) {
    User* member = WhoPlays(world, request.GetInt("1"));
    return member && party.Has(request.GetInt("1")) && member->account->id == request.GetString("4");
}

/// Writes the party, or the reason for a refusal, into the answer. False if the player must switch channels first.
static bool Accept(User& user, const Request& request, GSObject& answer) {
    World& world = user.world;
    const int cid = PlayedBy(user).cid;
    if (ServerParty* own = Parties::Of(user)) {
        if (own->members.size() > 1) {
            RefuseInvite(answer, ALEARDY_IN_PARTY);
            return true;
        }
        Parties::Remove(world, *own, cid, Protocol::RESULT_PARTY_AWAY); // the client has left this party too
    }
    const auto found = world.Of<Parties>().open.find(request.GetInt("3"));
    if (found == world.Of<Parties>().open.end()) {
        RefuseInvite(answer, PARTY_NOT_FOUND);
        return true;
    }
    ServerParty& party = found->second;
    const auto invited = party.invited.find(cid);
    const bool isInvited = invited != party.invited.end() && invited->second >= world.Now();
    const bool mayJoin = isInvited || (!party.removed.contains(cid) &&
                                       (party.isPromoted || HasHeardOf(world, party, request)));
    if (!mayJoin || party.members.size() >= ServerParty::Most) {
        RefuseInvite(answer, UNKNOWN_REASON);
        return true;
    }

    User* leader = WhoPlays(world, party.leader);
    if (leader && ChannelOf(*leader) != ChannelOf(user)) {
        const Record order = OrderToChannel(user, ChannelOf(*leader));
        order->PutString("5", leader->account->id);
        user.Send(Protocol::REQUEST_PARTY_CHANGE_SERVER, order);
        return false;
    }

    Describe(world, party, cid, answer);
    party.Tell(world, Protocol::RESULT_PARTY_REQUEST_ACCEPT, DescribedMember(user));
    party.members.push_back({cid, DescribedMember(user)});
    party.invited.erase(cid);
    return true;
}

COMMAND(REQUEST_PARTY_REQUEST_ACCEPT) {
    const auto answer = std::make_shared<GSObject>();
    if (Accept(user, request, *answer)) user.Send(Protocol::REQUEST_PARTY_REQUEST_ACCEPT, answer);
}
