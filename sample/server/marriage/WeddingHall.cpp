#include "sample/server/marriage/WeddingHall.h"

#include "game/field/ArrivalPlace.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "sample/server/Basis.h"
#include "sample/server/field/Channels.h"
#include "sample/server/field/Revival.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/social/Friendships.h"

using enum WeddingStep;

namespace {

struct Halls {
    using NotSaved = void;
    std::map<int, std::shared_ptr<WeddingHall>> open; // by marriage id
};

/// How long each step takes. Steps without a time end with a player's action.
double SecondsOf(WeddingStep step) {
    switch (step) {
    case NotifyStart: return 5;
    case MoveToPos: return 6;
    case WeddingProcedure1: return 6;
    case WeddingProcedure2: return 6;
    case WeddingProcedure3: return 7;
    case Objection: return 48;
    case BattleFinished: return 6;
    case DoKiss: return 9;
    case TossBouquet: return 7;
    case ThankYou: return 12;
    default: return 0;
    }
}

std::shared_ptr<ByteArray> Places(Room& room) {
    const auto places = std::make_shared<ByteArray>();
    for (const auto& [key, monster] : Monsters::Of(room).all) {
        places->WriteInt(key);
        places->WriteShort(static_cast<int16_t>(monster.x));
        places->WriteShort(static_cast<int16_t>(-monster.y));
    }
    return places;
}

/// Heals everyone, because a member who has just lost a duel would die from a monster's first hit.
void HealAll(Room& room) {
    for (User* member : room.Members()) {
        OwnedCharacter& character = PlayedBy(*member);
        if (character.hp <= 0) continue;
        character.hp = character.MaxHp();
        room.Tell(Protocol::REQUEST_HEAL_TOWN, Keys({{"1", character.cid}, {"2", character.hp}}));
    }
}

} // namespace

WeddingHall* WeddingHall::Find(User& user) {
    const Room* room = Room::Find(user);
    for (const auto& [marriage, hall] : user.world.Of<Halls>().open)
        if (room && hall->room.get() == room) return hall.get();
    return nullptr;
}

WeddingHall* WeddingHall::Find(World& world, int marriage) {
    const auto& open = world.Of<Halls>().open;
    const auto found = open.find(marriage);
    return found == open.end() ? nullptr : found->second.get();
}

WeddingHall& WeddingHall::Of(User& user) {
    WeddingHall* hall = Find(user);
    if (!hall) throw Refused{ResultCode::NOT_IN_PROGRESS};
    return *hall;
}

WeddingHall::WeddingHall(World& world, const Couple& couple, int channel)
    : world(world), marriage(couple.id), groom(couple.from), bride(couple.to), channel(channel),
      room(Room::Open(world, Map, channel)) {
    room->tellsOfMembers = false;
}

WeddingHall& WeddingHall::Open(User& user) {
    const Couple* couple = Marriages::In(user.world).Of(PlayedBy(user).cid);
    if (!couple || couple->isMarried) throw Refused{ResultCode::NOT_IN_PROGRESS};
    if (WeddingHall* hall = Find(user.world, couple->id)) return *hall; // the partner opened it first
    const auto hall = std::make_shared<WeddingHall>(user.world, *couple, ChannelOf(user));
    return *(user.world.Of<Halls>().open[couple->id] = hall);
}

// Guests

void WeddingHall::Invite(User& user) {
    const Record wedding = Wedding();
    invited.insert(PlayedBy(user).cid);
    user.Send(Protocol::RESULT_WEDDING_HALL_INVITE,
              Keys({{"1", channel}, {"2", marriage}, {"3", wedding->GetString("6")}, {"4", wedding->GetString("7")},
                    {"3c", groom}, {"4c", bride}}));
}

void WeddingHall::CallPartner() {
    User* partner = WhoPlays(world, uncalled);
    const Room* where = partner ? Room::Find(*partner) : nullptr;
    if (!where || !where->ShowsInvitations()) return;
    uncalled = 0;
    Invite(*partner);
}

ON_FIELD(Enter, HearOfTheHall) {
    constexpr double findsHisFeet = 5; // seconds
    for (const auto& [marriage, hall] : user.world.Of<Halls>().open)
        if (hall->uncalled == PlayedBy(user).cid)
            user.world.After(findsHisFeet, hall.get(), [hall = hall.get()] { hall->CallPartner(); });
}

void WeddingHall::CheckEntry(int cid) const {
    if (room->Member(cid)) throw Refused{ResultCode::ALREADY_EXISTS};
    if (!Has(cid) && !invited.contains(cid)) throw Refused{ResultCode::IMPOSSIBLE};
    if (room->Members().size() >= Most) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
}

Record WeddingHall::Wedding() const {
    const Known from = FindCharacter(world, groom), to = FindCharacter(world, bride);
    if (!from || !to) throw Refused{ResultCode::NOT_EXISTS};
    return Keys({{"1", marriage}, {"2", from.own->uid}, {"3", groom}, {"4", to.own->uid}, {"5", bride},
                 {"6", from.character->name}, {"7", to.character->name}, {"pci", 0}, {"sci", 0}});
}

std::shared_ptr<GSArray> WeddingHall::CoupleRecords() const {
    const auto records = std::make_shared<GSArray>();
    for (const int cid : {groom, bride}) {
        const Known known = FindCharacter(world, cid);
        const OwnedCharacter& c = *known.character;
        records->AddGSObject(Keys(
            {{"a",
              Keys({{"n", c.name}, {"1", WireRecords::Look(*known.own, c, c.MaxHp(), c.MaxMp())}, {"ms", true}})}}));
    }
    return records;
}

void WeddingHall::Enter(User& user) {
    const Record wedding = Wedding();
    if (uncalled == PlayedBy(user).cid) uncalled = 0;
    const auto others = std::make_shared<GSArray>();
    const auto describe = [this](User& member) {
        const Record record = Room::Described(member);
        record->PutBool("r", ready.contains(PlayedBy(member).cid));
        return record;
    };
    for (User* member : room->Members()) others->AddGSObject(describe(*member));
    std::vector<int> places;
    for (const int aside : {0, 24, 12, 36})
        for (const int guest : {1, 2, 3, 4, 5, 0}) places.push_back(room->map.base_x + guest * 48 + aside);
    Room::Enter(user, room, FreePlace(*Keys({{"2", others}}), places, room->map.base_y), room->map.base_y);
    others->AddGSObject(describe(user));

    const Record hall = Keys({{"1", room->id}, {"2", others}, {"4", room->channel}, {"5", room->UpTime()},
                              {"6", room->seed}, {"7", room->map.Map}, {"8", wedding},
                              {"9", static_cast<uint8_t>(step)}, {"11", CoupleRecords()}});
    if (step == SpawnMonster) {
        const auto alive = std::make_shared<GSArray>();
        for (const auto& [key, monster] : Monsters::Of(*room).all)
            if (monster.hp > 0) alive->AddGSObject(monster.Described(world.Now()));
        hall->PutGSArray("10", alive);
    }
    user.Send(Protocol::RESULT_WEDDING_HALL_ALL_CHARINFO, hall);
    room->Tell(Protocol::RESULT_ENTER_WEDDING_HALL, Keys({{"1", Room::Described(user)}}), &user);
}

void WeddingHall::Leave(User& user) {
    const int cid = PlayedBy(user).cid;
    ready.erase(cid);
    room->Tell(Protocol::RESULT_EXIT_WEDDING_HALL, Keys({{"1", cid}}), &user);
    if (step == FinishWedding && room->Members().size() <= 1) Close();
}

void WeddingHall::Close() { world.Of<Halls>().open.erase(marriage); }

void WeddingHall::SendAllHome() {
    // removed first, or the last member to leave would close the hall again
    const auto closed = world.Of<Halls>().open.extract(marriage);
    for (User* member : std::vector(room->Members())) Room::SendBack(*member, Protocol::MARRY_WEDDING_HALL_EXIT);
}

void WeddingHall::SetReady(User& user, bool isReady) {
    const int cid = PlayedBy(user).cid;
    if (!Has(cid) || step != WaitWeddingStart) throw Refused{ResultCode::IMPOSSIBLE};
    if (isReady) ready.insert(cid);
    else ready.erase(cid);
    room->Tell(Protocol::MARRY_WEDDING_HALL_READY, Keys({{"1", cid}, {"2", isReady}}), &user);
}

// The ceremony

void WeddingHall::Start() {
    if (step != WaitWeddingStart || !room->Member(groom) || !room->Member(bride) || ready.size() < 2)
        throw Refused{ResultCode::IMPOSSIBLE};
    GoTo(NotifyStart);
}

void WeddingHall::GoTo(WeddingStep next) {
    step = next;
    if (Couple* couple = Marriages::In(world).Find(marriage); couple && next == ThankYou) {
        couple->isMarried = true;
        couple->date = world.Now();
        Marriages::TellOfChange(world, *couple);
    }
    if (next == BattleFinished)
        for (User* member : room->Members())
            if (PlayedBy(*member).hp <= 0) ReviveOnTheSpot(*member);
    const Record progress = Keys({{"1", static_cast<uint8_t>(next)}});
    if (next == SpawnMonster) {
        HealAll(*room);
        progress->PutByteArray("z", Places(*room));
    }
    room->Tell(Protocol::RESULT_WEDDING_HALL_PROGRESS, progress);
    if (next == SpawnMonster)
        for (auto& [key, monster] : Monsters::Of(*room).all) MonsterMind::Wake(*room, monster);
    if (const double seconds = SecondsOf(next))
        world.After(seconds, this,
                    [this, next] { GoTo(WeddingStep{static_cast<uint8_t>(static_cast<int>(next) + 1)}); });
    if (next == ReadyBouquet) TossUnasked();
    if (next == FinishWedding && room->Members().empty()) Close();
}

/// Continues without the bride if she doesn't toss the bouquet in time.
void WeddingHall::TossUnasked() {
    constexpr double patience = 60; // seconds
    world.After(patience, this, [this] {
        if (step != ReadyBouquet) return;
        room->Member(groom) && room->Member(bride) ? GoTo(TossBouquet) : TossUnasked();
    });
}

void WeddingHall::SomethingDied() {
    const auto lives = [](const auto& each) { return each.second.hp > 0; };
    if (step == SpawnMonster && !std::ranges::any_of(Monsters::Of(*room).all, lives)) GoTo(BattleFinished);
}

void WeddingHall::Toss() {
    if (step != ReadyBouquet) throw Refused{ResultCode::NOT_USED_COMMAND};
    if (!room->Member(groom)) throw Refused{ResultCode::INVITE_FAIL_NOT_FRIEND};
    GoTo(TossBouquet);
}

ON_FIELD(Kill, EndTheFight) {
    if (WeddingHall* hall = WeddingHall::Find(user))
        user.world.After(0, hall, [hall] { hall->SomethingDied(); }); // after everyone has been told of the death
}

ON_FIELD(Exit, LeaveTheHall) {
    if (WeddingHall* hall = WeddingHall::Find(user)) hall->Leave(user);
}

// Players' requests

COMMAND(MARRY_WEDDING_HALL_CREATE) {
    WeddingHall& hall = WeddingHall::Open(user);
    reply.PutInt("1", hall.channel);
    reply.PutInt("2", hall.marriage);
    const int partner = hall.groom == PlayedBy(user).cid ? hall.bride : hall.groom;
    hall.uncalled = hall.room->Member(partner) ? 0 : partner;
    hall.CallPartner();
}

COMMAND(MARRY_WEDDING_HALL_INVITE) {
    WeddingHall& hall = WeddingHall::Of(user);
    const int guest = request.GetInt("2");
    if (!hall.Has(PlayedBy(user).cid)) throw Refused{ResultCode::IMPOSSIBLE};
    if (hall.room->Members().size() >= WeddingHall::Most) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    User* invited = WhoPlays(user.world, guest);
    const Room* where = invited ? Room::Find(*invited) : nullptr;
    if (!where || !where->ShowsInvitations()) throw Refused{ResultCode::INVITE_FAIL_NOT_FRIEND};
    hall.Invite(*invited);
}

COMMAND(MARRY_WEDDING_HALL_ENTER) {
    WeddingHall* hall = WeddingHall::Find(user.world, request.GetInt("2"));
    if (!hall) throw Refused{ResultCode::NOT_EXISTS};
    if (PlayedBy(user).hp <= 0) throw Refused{ResultCode::PLAYER_ALREADY_DIE};
    if (Room::Of(user).IsSeparate()) throw Refused{ResultCode::IMPOSSIBLE};
    hall->CheckEntry(PlayedBy(user).cid);
    if (hall->channel != ChannelOf(user)) {
        user.Send(Protocol::RESULT_WEDDING_HALL_CHANGE_SERVER, OrderToChannel(user, hall->channel));
        throw NoAnswer{};
    }
    user.AfterReply([&user, hall = Ref(hall)] {
        if (hall) hall->Enter(user);
    });
}

COMMAND(MARRY_WEDDING_HALL_READY) {
    const bool isReady = request.GetBool("1");
    WeddingHall::Of(user).SetReady(user, isReady);
    reply.PutInt("1", PlayedBy(user).cid);
    reply.PutBool("2", isReady);
}

COMMAND(RESULT_WEDDING_HALL_START) {
    WeddingHall& hall = WeddingHall::Of(user);
    if (PlayedBy(user).cid != hall.groom) throw Refused{ResultCode::IMPOSSIBLE};
    hall.Start();
}

COMMAND(RESULT_WEDDING_HALL_BOUQUET) {
    WeddingHall& hall = WeddingHall::Of(user);
    if (PlayedBy(user).cid != hall.bride) throw Refused{ResultCode::IMPOSSIBLE};
    hall.Toss();
}

COMMAND(MARRY_WEDDING_HALL_EXIT) {
    WeddingHall::Of(user);
    Room::AnswerGoingBack(user, reply);
}
