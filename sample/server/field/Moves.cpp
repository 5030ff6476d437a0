#include "engine/Numbers.h"
#include "ground/data/tables/maps/EVENTPORTAL.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/maps/MapEventTypes.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/net/wire/MovementPacket.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Room.h"
#include "sample/server/quests/Quests.h"

namespace {
/// A character tells where it begins to walk, and then nothing until it does something else.
struct Walk {
    MovementPacket begin;
    long long since = 0;
    bool isUnderWay = false, hasArrived = false; // the latter: it has told something since it came here
};
} // namespace

ON_FIELD(Enter, ArriveStanding) { user.Of<Walk>() = {}; }

int WhereWalks(User& user) {
    constexpr int pixelsASecond = 300, edge = 30;
    const int x = PlayedBy(user).x;
    const Walk& walk = user.Of<Walk>();
    if (!walk.isUnderWay || walk.begin.posx != x) return x; // something else has moved him
    const auto way = static_cast<int>((user.world.Now() - walk.since) * pixelsASecond / 1000);
    return std::clamp(x + way * static_cast<int>(walk.begin.hInput), edge, Room::Of(user).map.width - edge);
}

static void TellOfStep(const Room& room, User& to, int cid, const MovementPacket& step) {
    const auto bytes = std::make_shared<ByteArray>();
    bytes->WriteInt(cid);
    step.AppendToByteArray(*bytes);
    to.Send(Protocol::REQUEST_FIELD_MOVE_USER, Keys({{"1", bytes}, {"t", room.UpTime() / 1000.f}}));
}

/// For one whose first step says that he has loaded the map.
static void ShowWhoWalks(const Room& room, User& user) {
    for (User* each : room.Members()) {
        const Walk& walk = each->Of<Walk>();
        if (each == &user || !walk.isUnderWay) continue;
        MovementPacket step = walk.begin;
        step.posx = WhereWalks(*each);
        TellOfStep(room, user, PlayedBy(*each).cid, step);
    }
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

    Walk& walk = user.Of<Walk>();
    walk.begin = step;
    walk.since = user.world.Now();
    walk.isUnderWay = step.packetType == MovementPacketType::HorizontalMove;
    if (!std::exchange(walk.hasArrived, true)) ShowWhoWalks(room, user);
}

/// A portal may be for some levels only.
static bool Admits(const MAPEVENT& portal, int level) {
    return std::ranges::none_of(portal.RequireDataList, [=](const MAPEVENT_REQUIRE& need) {
        int least = 0, most = 0;
        return need.Type == eMapEventRequireType::CHAR &&
               eMapEventRequireChar{need.Id} == eMapEventRequireChar::LEVEL && TryParse(need.Value1, least) &&
               TryParse(need.Value2, most) && (level < least || level > most);
    });
}

/// Where a portal of that kind on the user's map leads. Writes it into the reply.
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
    Room::OfMap(user.world, target.MapIndex());
    user.AfterReply([&user, &target] { Room::Enter(user, target.MapIndex(), target.PosX, target.PosY); });
}

COMMAND(REQUEST_MOVE_FIELD_PORTAL) {
    const EVENTPORTAL& target = Through(user, request, WithinTheMap, reply);
    OwnedCharacter& character = PlayedBy(user);
    character.x = target.PosX;
    character.y = target.PosY;
    reply.PutInt("4", character.cid);
    Room::Of(user).Tell(Protocol::REQUEST_MOVE_FIELD_PORTAL, std::make_shared<GSObject>(reply), &user);
}
