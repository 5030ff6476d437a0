#include "ground/data/tables/events/CollectData.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/monsters/MOBARRANGE.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/field/fight/Rewards.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/quests/DailyMissions.h"
#include "sample/server/quests/Nightmare.h"
#include "sample/server/quests/Quests.h"

namespace {

constexpr int SecondsToGrow = 8; // shorter than the 10 seconds that auto play waits for the next point
constexpr int ExpOfAPoint = 5;
constexpr int Unevenness = 500; // milliseconds; the end of a cast may arrive with less delay than its start

struct Point {
    const CollectData* kind;
    int x, row;
};

struct Points {
    std::map<int, Point> all; // by map event number, without fishing points
    bool placed = false;
    static Points& Of(Room& room);
};

/// The gathering that a user has started: `user.Of<Cast>()`.
struct Cast {
    int key = 0;
    long long endsAt = 0;
};

/// The points are at the positions of the map's events of type GATHERING.
Points& Points::Of(Room& room) {
    Points& points = room.Of<Points>();
    if (std::exchange(points.placed, true)) return points;
    for (const MAPEVENT& event : SampleTable<&MAPEVENT::MapIndex>().All(room.map.Map)) {
        if (event.eEventType() != eMAPEVENTType::GATHERING) continue;
        const CollectData* kind = SampleTable<&CollectData::collect_id>().Find(event.EventTypeID);
        if (eGatherType{kind->collect_type} == eGatherType::Fishing) continue;
        for (const MOBARRANGE& area : SampleTable<&MOBARRANGE::MapIndex>().All(room.map.Map))
            if (area.MapID == event.MapID && area.DynamicType == 0 && area.RectLeft <= event.PosX &&
                event.PosX < area.RectRight)
                points.all[event.No] = {kind, event.PosX, area.No};
    }
    return points;
}

Record Told(int key, const Point& point) {
    return Keys({{"1", key}, {"2", point.kind->collect_id}, {"3", point.x}, {"4", point.row}});
}

const CollectData& KindAt(User& user, int key) {
    Room& room = Room::Of(user);
    const auto point = Points::Of(room).all.find(key);
    if (point != Points::Of(room).all.end()) return *point->second.kind;
    for (const CollectData& kind : SampleTable<&CollectData::collect_map_index>().All(room.map.Map))
        if (kind.collect_id == key && eGatherType{kind.collect_type} == eGatherType::Fishing) return kind;
    throw Refused{ResultCode::NOT_EXISTS};
}

OwnedItem* Bait(User& user, const CollectData& kind) {
    if (!kind.need_collect_item) return nullptr;
    for (OwnedItem& item : PlayedBy(user).items)
        if (item.id == kind.need_collect_item) return &item;
    throw Refused{ResultCode::NOT_EXISTS};
}

void Begin(User& user, int key) {
    const CollectData& kind = KindAt(user, key);
    Bait(user, kind);
    user.Of<Cast>() = {key, user.world.Now() + kind.collect_cast_time - Unevenness};
}

/// Where a character that was taken to another map came from: `character.Of<Visit>()`.
struct Visit {
    int map = 0, x = 0, y = 0;
    long long endsAt = 0;
};
constexpr int VisitSeconds = 60;

/// Returns false if it is too early, and writes the time left into the reply.
bool End(User& user, int key, GSObject& reply) {
    const CollectData& kind = KindAt(user, key);
    const Cast cast = user.Of<Cast>();
    if (kind.collect_cast_time > 0 && cast.key != key) throw Refused{ResultCode::NOT_VALUE};
    if (const long long left = cast.endsAt - user.world.Now(); kind.collect_cast_time > 0 && left > 0) {
        reply.PutByte("0", ResultCode::RESULT_COLLECT_LEFT_TIME->Key);
        reply.PutInt("1", static_cast<int>(left));
        return false;
    }
    OwnedItem* bait = Bait(user, kind);
    if (kind.behemoth_map_index) return user.Of<Cast>() = {}, reply.PutByte("bh", 1), true;
    reply.PutGSArray("2", Pay(user, {{E_GIFT_TYPE::ITEM, kind.get_drop_id, 1}}));
    if (bait) PlayedBy(user).UseUp(*bait);
    reply.PutInt("e", ExpOfAPoint);
    GainExp(user, ExpOfAPoint, reply);
    Happened(user, Deeds::Gathering);
    reply.PutInt("mq", DailyMissions::Of(user).Count(DailyMissionType::Collect));
    if (const auto steps = CountForQuests(user, eQuestCompleteType::GATHERING, kind.collect_type))
        reply.PutGSArray("q", steps);
    if (const auto steps = CountForNightmare(user, eQuestCompleteType::GATHERING, kind.collect_type))
        reply.PutGSArray("nq", steps);
    CountForGuild(user, eQuestCompleteType::GATHERING, reply);
    user.Of<Cast>() = {};
    return true;
}

Record Cid(User& user) { return Keys({{"1", PlayedBy(user).cid}}); }

} // namespace

ON_FIELD(Contents, TellOfGatheringPoints) {
    const auto told = std::make_shared<GSArray>();
    for (const auto& [key, point] : Points::Of(Room::Of(user)).all) told->AddGSObject(Told(key, point));
    message.PutGSArray("c", told);
}

COMMAND(REQUEST_CAST_COLLECT) {
    const int key = request.GetInt("1");
    Begin(user, key);
    Room::Of(user).Tell(Protocol::REQUEST_CAST_COLLECT, Keys({{"1", PlayedBy(user).cid}, {"2", key}}), &user);
}

static void GrowAgain(Room& room, int key, const Point& point) {
    room.world.After(SecondsToGrow, &room, [&room, key, point] {
        Points::Of(room).all[key] = point;
        const auto grown = std::make_shared<GSArray>();
        grown->AddGSObject(Told(key, point));
        room.Tell(Protocol::RESULT_MONSTER_SENDDATA, Keys({{"3", grown}}));
    });
}

static void LeadInto(User& user, int mapIndex, const Record& taken) {
    OwnedCharacter& character = PlayedBy(user);
    const MapInfoData& map = Room::OfMap(user.world, mapIndex).map;
    character.Of<Visit>() = {character.map, character.x, character.y, user.world.Now() + VisitSeconds * 1000LL};
    user.Send(Protocol::RESULT_ENTER_BEHEMOTH, taken);
    Room::Arrive(user, mapIndex, map.base_x, map.base_y);
}

COMMAND(REQUEST_COMPLETE_COLLECT) {
    const int key = request.GetInt("1");
    if (!End(user, key, reply)) return;
    Room& room = Room::Of(user);
    const Point point = Points::Of(room).all.at(key);
    Points::Of(room).all.erase(key);
    const Record taken = Keys({{"1", key}, {"2", PlayedBy(user).cid}});
    const int leadsTo = point.kind->behemoth_map_index;
    if (leadsTo) taken->PutByte("bh", 1);
    room.Tell(Protocol::COLLECT_COMPLETE_OTHER, taken, &user);
    GrowAgain(room, key, point);
    if (leadsTo) user.AfterReply([&user, leadsTo, taken] { LeadInto(user, leadsTo, taken); });
}

ON_FIELD(Contents, TellHowLongItStays) {
    if (!Room::Of(user).IsTimeLimited()) return;
    message.PutLong("bt", std::max(PlayedBy(user).Of<Visit>().endsAt - user.world.Now(), 0LL));
}

COMMAND(REQUEST_RETURN_BEHEMOTH) {
    if (!Room::Of(user).IsTimeLimited()) throw Refused{ResultCode::NOT_VALUE};
    OwnedCharacter& character = PlayedBy(user);
    const Visit back = character.Of<Visit>();
    if (character.hp <= 0) character.hp = character.MaxHp();
    reply.PutInt("2", character.hp);
    reply.PutInt("3", back.map);
    reply.PutInt("4", back.x);
    reply.PutInt("5", back.y);
    user.AfterReply([&user, back] { Room::Enter(user, back.map, back.x, back.y); });
}

COMMAND(REQUEST_FISHING_START) {
    Begin(user, request.GetInt("1"));
    Room::Of(user).Tell(Protocol::REQUEST_FISHING_START, Cid(user), &user);
}

COMMAND(REQUEST_FISHING_END) {
    if (End(user, request.GetInt("1"), reply))
        Room::Of(user).Tell(Protocol::RESULT_FISHING_END_OTHER, Cid(user), &user);
}

COMMAND(REQUEST_FISHING_CANCEL) {
    user.Of<Cast>() = {};
    Room::Of(user).Tell(Protocol::REQUEST_FISHING_CANCEL, Cid(user), &user);
}

VETERAN(GiveBait) { hero.Give(user.world, 4001, 99); }
