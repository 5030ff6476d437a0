#include "sample/server/field/Room.h"

#include "engine/Log.h"
#include "game/field/ArrivalPlace.h"
#include "ground/data/tables/events/CollectData.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Channels.h"

namespace {

struct Rooms {
    using NotSaved = void;
    int opened = 0;
    std::map<std::pair<int, int>, std::shared_ptr<Room>> ofMaps; // by map and channel
};

/// Where a character was before it entered a separate room.
struct Outside {
    int map = 0, x = 0, y = 0;
};

struct Presence {
    int cid = 0;
    std::shared_ptr<Room> room;
};

std::vector<void (*)(User&, GSObject&)>& Hooks(FieldHook::Moment moment) {
    static std::vector<void (*)(User&, GSObject&)> hooks[FieldHook::Moments];
    return hooks[moment];
}

} // namespace

FieldHook::FieldHook(Moment moment, void (*function)(User&, GSObject&)) { Hooks(moment).push_back(function); }

void FieldHook::Run(Moment moment, User& user, GSObject& message) {
    for (const auto hook : Hooks(moment)) try {
            hook(user, message);
        } catch (...) {
            PlatformLog::CurrentException("Server: a message of the field");
        }
}

OwnedCharacter& PlayedBy(User& user) { return Belongings::Of(user).Character(user.Of<Presence>().cid); }

void ChooseCharacter(User& user, int cid) {
    Room::Leave(user);
    GSObject nothing;
    if (user.Of<Presence>().cid) FieldHook::Run(FieldHook::PutAway, user, nothing);
    user.Of<Presence>().cid = cid;
}

int ChosenCharacter(const User& user) {
    const Presence* presence = user.Kept<Presence>();
    return presence ? presence->cid : 0;
}

User* WhoPlays(World& world, int cid) {
    const auto found = std::ranges::find(world.users, cid, ChosenCharacter);
    return found == world.users.end() || !cid ? nullptr : &*found;
}

ON_LEAVE(LeaveTheField) { ChooseCharacter(user, 0); }

Room::Room(World& world, const MapInfoData& map, int channel)
    : world(world), map(map), id(++world.Of<Rooms>().opened), channel(channel), seed(map.Map * 7),
      openedAt(world.Now()) {
    Of<std::mt19937>().seed(world.Of<Luck>().seed);
}

Room* Room::Find(User& user) { return user.Of<Presence>().room.get(); }

Room& Room::Of(User& user) {
    Room* room = Find(user);
    if (!room) throw Refused{ResultCode::NOT_EXISTS};
    return *room;
}

Room& Room::OfMap(World& world, int mapIndex, int channel) {
    std::shared_ptr<Room>& room = world.Of<Rooms>().ofMaps[{mapIndex, channel}];
    if (!room) room = Open(world, mapIndex, channel);
    return *room;
}

std::shared_ptr<Room> Room::Open(World& world, int mapIndex, int channel) {
    const MapInfoData* map = SampleTable<&MapInfoData::Map>().Find(mapIndex);
    if (!map) throw Refused{ResultCode::NOT_EXISTS};
    return std::make_shared<Room>(world, *map, channel);
}

bool Room::IsSeparate() const {
    const auto& ofMaps = world.Of<Rooms>().ofMaps;
    const auto found = ofMaps.find({map.Map, channel});
    return found == ofMaps.end() || found->second.get() != this;
}

bool Room::IsTimeLimited() const {
    return std::ranges::count(SampleTable<&CollectData::collect_id>().Rows(), map.Map,
                              &CollectData::behemoth_map_index);
}

User* Room::Member(int cid) const {
    const auto found = std::ranges::find(members, cid, [](User* each) { return each->Of<Presence>().cid; });
    return found == members.end() ? nullptr : *found;
}

void Room::Tell(const Protocol* command, const Message& message, const User* except) const {
    for (User* member : members)
        if (member != except) member->Send(command, message);
}

Room::Message Room::Described(User& user) {
    const OwnedCharacter& c = PlayedBy(user);
    const auto look = WireRecords::Look(Belongings::Of(user), c, c.MaxHp(), c.MaxMp());
    const MapPlace place = WhereMoves(user);
    const Message record = Keys({{"a", Keys({{"n", c.name}, {"1", look}})},
                                 {"x", static_cast<float>(place.x)},
                                 {"y", static_cast<float>(place.y)},
                                 {"c", c.hp}});
    FieldHook::Run(FieldHook::Describe, user, *record);
    return record;
}

int Room::PlaceFor(const User& user, int x, int y) const {
    const auto others = std::make_shared<GSArray>();
    for (User* member : members)
        if (member != &user) others->AddGSObject(Described(*member));
    return ArrivalPlace(*Keys({{"2", others}}), x, y);
}

void Room::Enter(User& user, int mapIndex, int x, int y, Message contents) {
    Enter(user, OfMap(user.world, mapIndex, ChannelOf(user)).shared_from_this(), x, y, std::move(contents));
}

void Room::Arrive(User& user, int mapIndex, int x, int y) {
    const int place = OfMap(user.world, mapIndex, ChannelOf(user)).PlaceFor(user, x, y);
    Enter(user, mapIndex, place, y);
    if (place == x) return;
    user.Send(Protocol::REQUEST_MOVE_FIELD_PORTAL, Keys({{"1", static_cast<float>(place)},
                                                         {"2", static_cast<float>(y)},
                                                         {"3", mapIndex},
                                                         {"4", PlayedBy(user).cid}}));
}

void Room::GoBack(User& user, Message contents) {
    OwnedCharacter& character = PlayedBy(user);
    PlaceOutside(character);
    Enter(user, character.map, character.x, character.y, std::move(contents));
}

/// Writes where the character returns to, and its health.
static void WriteWayBack(OwnedCharacter& character, GSObject& reply) {
    if (character.hp <= 0) character.hp = character.MaxHp();
    PlaceOutside(character);
    reply.PutFloat("1", static_cast<float>(character.x));
    reply.PutFloat("2", static_cast<float>(character.y));
    reply.PutInt("3", character.map);
    reply.PutInt("4", character.hp);
    reply.PutInt("5", 0);
}

void Room::AnswerGoingBack(User& user, GSObject& reply) {
    WriteWayBack(PlayedBy(user), reply);
    user.AfterReply([&user] { GoBack(user); });
}

void Room::SendBack(User& user, const Protocol* command) {
    const Message way = Keys({});
    WriteWayBack(PlayedBy(user), *way);
    user.Send(command, way);
    GoBack(user);
}

void PlaceOutside(OwnedCharacter& character) {
    const Outside place = std::exchange(character.Of<Outside>(), {});
    if (place.map) {
        character.map = place.map;
        character.x = place.x;
        character.y = place.y;
    }
}

void Room::Enter(User& user, std::shared_ptr<Room> entered, int x, int y, Message contents) {
    Room& room = *entered;
    OwnedCharacter& character = PlayedBy(user);
    Outside& outside = character.Of<Outside>();
    if (!room.IsSeparate()) outside = {};
    else if (!outside.map) outside = {character.map, character.x, character.y};
    Leave(user);
    character.map = room.map.Map;
    character.x = x;
    character.y = y;

    const auto others = std::make_shared<GSArray>();
    for (User* member : room.members) others->AddGSObject(Described(*member));
    room.members.push_back(&user);
    user.Of<Presence>().room = std::move(entered);
    FieldHook::Run(FieldHook::Enter, user, *contents);
    if (!room.tellsOfMembers) return;

    contents->PutInt("1", room.id);
    contents->PutGSArray("2", others);
    contents->PutGSArray("3", std::make_shared<GSArray>());
    contents->PutInt("4", room.channel);
    contents->PutLong("5", room.UpTime());
    contents->PutInt("6", room.seed);
    FieldHook::Run(FieldHook::Contents, user, *contents);
    user.Send(Protocol::RESULT_FIELDMAP_ALL_CHARINFO, contents);
    room.Tell(Protocol::RESULT_ENTER_FIELDMAP, Keys({{"1", Described(user)}, {"2", room.id}}), &user);
}

void Room::Leave(User& user) {
    Presence& presence = user.Of<Presence>();
    if (!presence.room) return;
    Room& room = *presence.room;
    const Message exit = Keys({{"1", presence.cid}, {"2", room.id}});
    FieldHook::Run(FieldHook::Exit, user, *exit);
    std::erase(room.members, &user);
    if (room.tellsOfMembers) room.Tell(Protocol::RESULT_EXIT_FIELDMAP, exit);
    // A separate room is destroyed when its last member leaves, but not while its own timer or a caller still uses it.
    user.world.After(0, {}, [last = std::move(presence.room)] {});
}
