#include "engine/Numbers.h"
#include "ground/data/tables/maps/EVENTPORTAL.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/maps/MapEventTypes.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/maps/WORLD_MAP_GROUP.h"
#include "ground/net/wire/MovementPacket.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Channels.h"
#include "sample/server/field/Room.h"
#include "sample/server/quests/Quests.h"

namespace {
/// A client reports where its character starts to walk or climb, and then nothing until it does something else.
struct Motion {
    MovementPacket begin;
    long long since = 0;
    bool goesOn = false, hasArrived = false; // hasArrived: has reported a movement on this map
};
} // namespace

using Kind = MovementPacketType;

static bool Climbs(Kind kind) {
    return kind == Kind::ClimbIdle || kind == Kind::ClimbVerticalMove || kind == Kind::ClimbHorizontalMove;
}

ON_FIELD(Enter, ArriveStanding) { user.Of<Motion>() = {}; }

/// A map can consist of several segments of equal width, side by side.
static int WidthOf(const MapInfoData& map) {
    int width = map.width;
    for (const WORLD_MAP_GROUP& row : SampleTable<&WORLD_MAP_GROUP::Stage>().All(map.StageID()))
        if (row.MapIndex() == map.Map && row.Map_Link == 1) width = row.Map_Width_Size * row.Map_Count;
    return width;
}

MapPlace WhereMoves(User& user) {
    constexpr int walk = 300, upwards = 300, alongRope = 200, edge = 30; // pixels per second; edge: pixels
    const MapPlace told{PlayedBy(user).x, PlayedBy(user).y};
    const auto& [begin, since, goesOn, hasArrived] = user.Of<Motion>();
    // the character isn't walking, or something else has moved it
    if (!goesOn || begin.posx != told.x || -begin.posy != told.y) return told;
    const auto way = [&](int speed) { return static_cast<int>((user.world.Now() - since) * speed / 1000); };
    const int x = told.x + way(Climbs(begin.packetType) ? alongRope : walk) * static_cast<int>(begin.hInput);
    return {std::clamp(x, edge, WidthOf(Room::Of(user).map) - edge),
            told.y - way(upwards) * static_cast<int>(begin.vInput)};
}

void EndWalk(User& user) { user.Of<Motion>().goesOn = false; }

static void TellOfStep(const Room& room, User& to, int cid, const MovementPacket& step) {
    const auto bytes = std::make_shared<ByteArray>();
    bytes->WriteInt(cid);
    step.AppendToByteArray(*bytes);
    to.Send(Protocol::REQUEST_FIELD_MOVE_USER, Keys({{"1", bytes}, {"t", room.UpTime() / 1000.f}}));
}

/// Called on a user's first movement, which shows that the map is loaded.
static void ShowWhoMoves(const Room& room, User& user) {
    for (User* each : room.Members()) {
        const Motion& motion = each->Of<Motion>();
        if (each == &user || !motion.goesOn) continue;
        const int cid = PlayedBy(*each).cid;
        const MapPlace place = WhereMoves(*each);
        MovementPacket step = motion.begin;
        step.posx = place.x;
        step.posy = -place.y;
        // the client shows this character standing, so it must grab the rope first
        if (step.packetType == Kind::ClimbVerticalMove) {
            MovementPacket hold = step;
            hold.packetType = Kind::ClimbIdle;
            hold.vInput = VERTICALINPUT::NONE;
            hold.upInput = hold.downInput = false;
            TellOfStep(room, user, cid, hold);
        }
        TellOfStep(room, user, cid, step);
    }
}

void ShowWhereAllAre(User& user) {
    const Room& room = Room::Of(user);
    for (User* each : room.Members()) {
        const Motion& motion = each->Of<Motion>();
        if (each == &user || !motion.hasArrived) continue;
        const MapPlace place = WhereMoves(*each);
        MovementPacket step;
        step.posx = place.x;
        step.posy = -place.y;
        step.facingRight = motion.begin.facingRight;
        TellOfStep(room, user, PlayedBy(*each).cid, step);
    }
    ShowWhoMoves(room, user);
}

COMMAND(REQUEST_FIELD_MOVE_USER) {
    const auto bytes = request.GetByteArray("1");
    const Room& room = Room::Of(user);
    OwnedCharacter& character = PlayedBy(user);
    if (bytes->Bytes.size() < 14 || bytes->ReadInt() != character.cid) return;
    const MovementPacket step(*bytes);
    character.x = step.posx;
    character.y = ToInt(-static_cast<float>(step.posy));
    room.Tell(Protocol::REQUEST_FIELD_MOVE_USER, Keys({{"1", bytes}, {"t", room.UpTime() / 1000.f}}), &user);

    Motion& motion = user.Of<Motion>();
    motion.begin = step;
    motion.since = user.world.Now();
    motion.goesOn = step.packetType == Kind::HorizontalMove || Climbs(step.packetType);
    if (!std::exchange(motion.hasArrived, true)) ShowWhoMoves(room, user);
}

/// A portal can be limited to certain levels.
static bool Admits(const MAPEVENT& portal, int level) {
    return std::ranges::none_of(portal.RequireDataList, [=](const MAPEVENT_REQUIRE& need) {
        int least = 0, most = 0;
        return need.Type == eMapEventRequireType::CHAR &&
               eMapEventRequireChar{need.Id} == eMapEventRequireChar::LEVEL && TryParse(need.Value1, least) &&
               TryParse(need.Value2, most) && (level < least || level > most);
    });
}

/// Finds where a portal of that type on the user's map leads, and writes it into the reply.
static const EVENTPORTAL& Through(User& user, const Request& request, int eventType, GSObject& reply) {
    const MAPEVENT* portal = SampleTable<&MAPEVENT::No>().Find(request.GetInt("1"));
    if (!portal || portal->EventType != eventType || portal->MapIndex() != Room::Of(user).map.Map ||
        !Admits(*portal, PlayedBy(user).level))
        throw Refused{ResultCode::NOT_EXISTS};
    if (PlayedBy(user).hp <= 0) throw Refused{ResultCode::PLAYER_ALREADY_DIE};
    const EVENTPORTAL* target = SampleTable<&EVENTPORTAL::No>().Find(portal->EventTypeID);
    if (!target) throw Refused{ResultCode::NOT_EXISTS};
    if (portal->eEventType() == eMAPEVENTType::PORTAL)
        user.account->Of<PortalQuests>().Pass(*portal, target->MapIndex(), PlayedBy(user).level, reply);
    reply.PutFloat("1", static_cast<float>(target->PosX));
    reply.PutFloat("2", static_cast<float>(target->PosY));
    reply.PutInt("3", target->MapIndex());
    return *target;
}

static constexpr int ToAnotherMap = 3, WithinTheMap = 13;

COMMAND(REQUEST_MOVE_FIELDMAP) {
    const EVENTPORTAL& target = Through(user, request, ToAnotherMap, reply);
    const Room& room = Room::OfMap(user.world, target.MapIndex(), ChannelOf(user));
    const int x = room.PlaceFor(user, target.PosX, target.PosY);
    reply.PutFloat("1", static_cast<float>(x));
    user.AfterReply([&user, &target, x] { Room::Enter(user, target.MapIndex(), x, target.PosY); });
}

COMMAND(REQUEST_MOVE_FIELD_PORTAL) {
    const EVENTPORTAL& target = Through(user, request, WithinTheMap, reply);
    OwnedCharacter& character = PlayedBy(user);
    character.x = target.PosX;
    character.y = target.PosY;
    reply.PutInt("4", character.cid);
    Room::Of(user).Tell(Protocol::REQUEST_MOVE_FIELD_PORTAL, std::make_shared<GSObject>(reply), &user);
}
