#include "sample/server/pvp/Match.h"

#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "sample/server/Basis.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/fight/Buffs.h"
#include "sample/server/growth/AccountBoard.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/pvp/ArenaSeason.h"
#include "sample/server/pvp/HpRate.h"
#include "sample/server/shop/Charge.h"

static constexpr int Red = 1, Blue = 2;
static constexpr long long WorthJoining = 15'000;
static constexpr long long Allowance = 2000; // a client's clock can be this much ahead

/// The current match of each type that players can join.
struct OpenMatches {
    using NotSaved = void;
    std::map<BrawlType, std::weak_ptr<Room>> of;
};

Match* Match::Of(User& user) {
    Room* room = Room::Find(user);
    return room && room->Kept<Match>() ? &room->Of<Match>() : nullptr;
}

std::shared_ptr<Room> Match::Find(World& world, BrawlType type) {
    std::weak_ptr<Room>& open = world.Of<OpenMatches>().of[type];
    if (const auto room = open.lock(); room && room->Of<Match>().endsAt > world.Now() + WorthJoining) return room;
    const auto room = Room::Open(world, ArenaSeason::MapOf(type));
    room->tellsOfMembers = false;
    Match& match = room->Of<Match>();
    match.room = room.get();
    match.type = type;
    match.endsAt = world.Now() + ArenaSeason::Of(world).matchLength;
    open = room;
    return room;
}

bool Match::HasGuest(World& world, size_t more) {
    constexpr size_t most = 6;
    return std::ranges::any_of(world.Of<OpenMatches>().of, [&](const auto& each) {
        const auto room = each.second.lock();
        return room && !room->Members().empty() && room->Members().size() + more <= most &&
               room->template Of<Match>().endsAt > world.Now() + WorthJoining;
    });
}

bool Match::IsOver(long long now) const {
    constexpr long long earliest = 60'000; // if only one player is left
    return now >= endsAt - Allowance || (room->Members().size() <= 1 && room->UpTime() >= earliest);
}

int Match::Present(int team) const {
    return static_cast<int>(std::ranges::count_if(room->Members(), [&](User* each) {
        const auto found = fighters.find(PlayedBy(*each).cid);
        return found != fighters.end() && found->second.team == team;
    }));
}

Match::Fighter& Match::Enlist(int cid) {
    const auto [place, isNew] = fighters.try_emplace(cid);
    Fighter& fighter = place->second;
    if (!isNew) return fighter;
    static_cast<ArenaScore&>(fighter) = ArenaScore::AtStart(type);
    fighter.cid = cid;
    fighter.met.insert(cid);
    // Teammates have a blue outline, so the first team is blue, to match.
    if (type != BrawlType::MeleePVP) fighter.team = Present(Blue) <= Present(Red) ? Blue : Red;
    return fighter;
}

// A character's record contains its team and score (see the hook below).
void Match::Enter(User& user) {
    const Fighter& fighter = Enlist(PlayedBy(user).cid);
    OwnedCharacter& character = PlayedBy(user);
    character.Of<HpRate>().thousandths = ArenaSeason::HpRate;
    character.hp = FullHp(character);
    static constexpr int places[] = {500, 2060, 900, 1660, 1280, 300, 1100, 1860, 700, 1470};
    constexpr int apart = 70;
    const int besideHisTeam = apart * Present(fighter.team) * (fighter.team == Red ? 1 : -1);
    const int x =
        fighter.team ? places[fighter.team - 1] + besideHisTeam : places[fighters.size() % std::size(places)];
    Room::Enter(user, room->shared_from_this(), x, room->map.base_y);

    const auto contents = Keys({{"1", room->id}, {"4", room->channel}, {"5", room->UpTime()}, {"6", room->seed}});
    const auto others = std::make_shared<GSArray>();
    contents->PutGSArray("3", std::make_shared<GSArray>());
    for (User* other : room->Members()) {
        if (other == &user) continue;
        others->AddGSObject(Room::Described(*other));
        fighters[PlayedBy(*other).cid].met.insert(character.cid);
        fighters[character.cid].met.insert(PlayedBy(*other).cid);
    }
    contents->PutGSArray("2", others);
    FieldHook::Run(FieldHook::Contents, user, *contents);
    user.Send(Protocol::RESULT_PVPMAP_ALL_CHARINFO, contents);
    room->Tell(Protocol::RESULT_ENTER_PVPMAP, Keys({{"1", Room::Described(user)}}), &user);
    room->Tell(Protocol::REQUEST_MOVE_FIELD_PORTAL, // because every client starts in the middle
               Keys({{"1", static_cast<float>(x)}, {"2", static_cast<float>(room->map.base_y)}, {"3", room->map.Map},
                     {"4", character.cid}}));
}

void Match::Leave(User& user) {
    OwnedCharacter& character = PlayedBy(user);
    character.Of<HpRate>() = {};
    character.hp = character.MaxHp();
    room->Tell(Protocol::RESULT_EXIT_PVPMAP, Keys({{"1", character.cid}}), &user);
}

bool Match::AreEnemies(int cid, int other, long long now) const {
    const auto one = fighters.find(cid), two = fighters.find(other);
    if (cid == other || one == fighters.end() || two == fighters.end() || now >= endsAt) return false;
    return type == BrawlType::MeleePVP || one->second.team != two->second.team;
}

void Match::Kill(User& killer, User& victim) {
    Fighter& winner = fighters[PlayedBy(killer).cid];
    Fighter& loser = fighters[PlayedBy(victim).cid];
    winner.Kill(loser, type, ArenaSeason::TeamKillPoint);
    winner.kills++;
    loser.fellAt = room->world.Now();
    Happened(killer, Deeds::PlayerKill);
}

void Match::Drink(int cid) {
    int& drunk = fighters[cid].potions;
    if (drunk >= ArenaSeason::PotionLimit) throw Refused{ResultCode::NOT_USED_COMMAND};
    drunk++;
}

// The end of a match

int Match::PlaceOf(const Fighter& fighter) const {
    return 1 + static_cast<int>(std::ranges::count_if(
                   fighters, [&](const auto& each) { return each.second.score > fighter.score; }));
}

int Match::Outcome(const Fighter& fighter) const {
    if (type == BrawlType::MeleePVP) return PlaceOf(fighter) == 1 ? 1 : 2;
    int own = 0, others = 0;
    for (const auto& [cid, each] : fighters) (each.team == fighter.team ? own : others) += each.score;
    return own == others ? 0 : own > others ? 1 : 2;
}

Match::Pay Match::PayOf(const Fighter& fighter) const {
    if (fighter.pay) return *fighter.pay;
    User* there = room->Member(fighter.cid);
    if (!there) return {};
    const bool isSecond = type == BrawlType::MeleePVP && PlaceOf(fighter) == 2;
    const int outcome = Outcome(fighter), rankPoint = outcome == 1 ? 20 : outcome == 0 || isSecond ? 10 : 5;
    const int honour = rankPoint / 2 + fighter.kills;
    return {rankPoint, PlayedBy(*there).Of<ArenaRecord>().MayEarn(honour, room->world.Now())};
}

void Match::TellResult(User& user, GSObject& reply) {
    const auto points = std::make_shared<GSArray>(), honours = std::make_shared<GSArray>();
    Fighter& own = fighters.at(PlayedBy(user).cid);
    const bool isFirst = !own.pay;
    if (isFirst) {
        own.pay = PayOf(own);
        ArenaRecord& record = PlayedBy(user).Of<ArenaRecord>();
        AccountBoard::Of(user).honour += record.Earn(own.pay->honour, room->world.Now());
        record.rankPoint += own.pay->rankPoint;
        record.hasReward |= ArenaSeason::Of(room->world).isSettled; // the season ended during the first match
        record.matches++;
        const int outcome = Outcome(own);
        (outcome == 1 ? record.wins : outcome == 0 ? record.draws : record.defeats)++;
        record.streak = outcome == 1 ? record.streak + 1 : 0;
    }
    for (const int cid : own.met) {
        const Fighter& each = fighters[cid];
        const auto [rankPoint, honour] = PayOf(each);
        const Record result = Keys({{"0", cid}, {"1", rankPoint}, {"3", each.score}, {"4", 0}, {"5", Outcome(each)},
                                    {"6", each.score}, {"f", each.kills}, {"d", each.damage}});
        if (cid == own.cid && isFirst) CountForGuild(user, eQuestCompleteType::PLAY_PVP, *result);
        points->AddGSObject(result);
        // the client adds up its own honour, so it must get it only once
        const bool wasTold = cid == own.cid && !isFirst;
        honours->AddGSObject(Keys({{"0", cid}, {"2", wasTold ? 0 : honour}}));
    }
    reply.PutGSArray("6", points);
    reply.PutGSArray("7", honours);
}

// Players' requests

COMMAND(REQUEST_START_FREEPVP) {
    const OwnedCharacter& character = PlayedBy(user);
    if (character.hp <= 0) throw Refused{ResultCode::PLAYER_ALREADY_DIE};
    if (!ArenaSeason::Of(user.world).IsRunning(user.world.Now()) || Match::Of(user))
        throw Refused{ResultCode::IMPOSSIBLE};
    const auto told = user.Of<ToldOfArena>().type; // joins the type of fight that the client expects
    const auto room = Match::Find(user.world, told.value_or(ArenaSeason::Of(user.world).next));
    Match& match = room->Of<Match>();
    match.fighters.erase(character.cid); // after leaving, a player starts over, like in the client
    const int team = match.Enlist(character.cid).team;
    if (team) reply.PutInt("f", team);
    reply.PutLong("t", match.endsAt - user.world.Now());
    Happened(user, Deeds::PvpEntry);
    user.AfterReply([&user, room] { room->Of<Match>().Enter(user); });
}

static Match& Fought(User& user) {
    if (Match* match = Match::Of(user)) return *match;
    throw Refused{ResultCode::NOT_IN_PROGRESS};
}

COMMAND(REQUEST_END_FREEPVP) {
    Match& match = Fought(user);
    if (!match.IsOver(user.world.Now())) throw Refused{ResultCode::RESULT_PROTOCOL_FAIL_OK}; // the match isn't over yet
    match.endsAt = std::min(match.endsAt, user.world.Now());
    if (ArenaSeason::Of(user.world).next == match.type) ArenaSeason::Of(user.world).Turn();
    match.TellResult(user, reply);
}

COMMAND(REQUEST_PVP_REVIVAL_PLAYER) {
    Match& match = Fought(user);
    OwnedCharacter& character = PlayedBy(user);
    Match::Fighter& fighter = match.fighters[character.cid];
    if (character.hp > 0) throw Refused{ResultCode::IMPOSSIBLE};
    const int price = request.GetInt("1") > 0 ? Basis(BasisType::DEFINE_PVP_REVIVAL_DIA) : 0;
    if (!price && user.world.Now() + Allowance < fighter.fellAt + ArenaSeason::RevivalTime)
        throw Refused{ResultCode::LEFT_COOL_TIME};
    if (price) Charge(user, ePayType::DIA, price);
    character.hp = FullHp(character);
    fighter.potions = 0; // the client also resets the count
    character.Of<Buffs>().Add(user.world.Now(), Basis(BasisType::REVIVAL_BUFF_ID), Basis(BasisType::REVIVAL_BUFF_TIME));
    const std::pair<const char*, int> values[] = {
        {"1", character.cid}, {"2", character.hp}, {"3", character.x}, {"4", -character.y}};
    for (const auto& [key, value] : values) reply.PutInt(key, value);
    Room::Of(user).Tell(Protocol::REQUEST_PVP_REVIVAL_PLAYER, std::make_shared<GSObject>(reply), &user);
    reply.PutInt("5", price);
}

COMMAND(REQUEST_OUT_FREE_PVP_DUNGEON) {
    Fought(user);
    OwnedCharacter& back = PlayedBy(user);
    PlaceOutside(back);
    reply.PutFloat("1", static_cast<float>(back.x));
    reply.PutFloat("2", static_cast<float>(back.y));
    reply.PutInt("3", back.map);
    reply.PutInt("4", back.MaxHp());
    reply.PutInt("5", 0);
    user.AfterReply([&user, map = back.map, x = back.x, y = back.y] { Room::Enter(user, map, x, y); });
}

// Messages that the arena shares with the field

ON_FIELD(Describe, TellTeam) {
    const Match* match = Match::Of(user);
    if (!match) return;
    const auto fighter = match->fighters.find(PlayedBy(user).cid);
    if (fighter == match->fighters.end()) return;
    message.PutInt("f", fighter->second.team);
    message.PutInt("p", fighter->second.score);
}

ON_FIELD(Exit, LeaveTheMatch) {
    if (Match* match = Match::Of(user)) match->Leave(user);
}

ON_FIELD(Kill, ScoreMonster) {
    if (Match* match = Match::Of(user)) {
        Match::Fighter& fighter = match->fighters[PlayedBy(user).cid];
        fighter.KillMonster(ArenaSeason::TeamKillPoint);
        fighter.kills++;
    }
}
