#include "game/field/ArrivalPlace.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "sample/server/Basis.h"
#include "sample/server/field/Room.h"
#include "sample/server/housing/Neighbours.h"
#include "sample/server/quests/Quests.h"

// Entering and leaving houses. Each is a separate room.

namespace {

struct Position {
    int x, y;
};
constexpr Position Door{256, 1408};

struct Owner {
    Account* account = nullptr; // null if the room isn't a house
};

std::shared_ptr<Room> RoomOf(World& world, Account& owner) {
    std::weak_ptr<Room>& kept = owner.Of<House>().room;
    if (const auto open = kept.lock()) return open;
    const auto room = Room::Open(world, owner.Of<House>().map);
    room->tellsOfMembers = false;
    room->Of<Owner>().account = &owner;
    kept = room;
    return room;
}

Record Described(const House& house, int uid, long long now) {
    const Record record =
        Keys({{"1", uid}, {"2", house.grade}, {"3", house.skin}, {"4", house.background}, {"l", house.likes}});
    const char* keys[] = {"5", "6", "7"};
    for (int floor = 0; floor < House::Floors; floor++) {
        const int width = house.widths[floor];
        record->PutByte(keys[floor],
                        static_cast<uint8_t>(width > 0 ? (width - House::BaseWidth) / House::WidthStep + 1 : 0));
    }
    if (!house.upgrade) return record;
    const char* petKeys[] = {"a", "b", "c"};
    for (size_t i = 0; i < house.upgrade->pets.size(); i++) record->PutLong(petKeys[i], house.upgrade->pets[i]);
    record->PutLong("f", std::max(house.upgrade->endsAt - now, 0LL));
    return record;
}

/// Writes a list and its length in the client's format.
template <class List>
void PutList(GSObject& reply, std::string key, const List& list, auto write) {
    const auto bytes = std::make_shared<ByteArray>();
    int16_t count = 0;
    for (const auto& each : list) count += write(*bytes, each);
    reply.PutShort("s" + key, count);
    reply.PutByteArray(key, bytes);
}

void PutContents(GSObject& reply, Account& owner, bool isMine, long long now) {
    House& house = owner.Of<House>();
    PutList(reply, "2", house.furniture, [=](ByteArray& bytes, const House::Furniture& piece) {
        if (!piece.isPlaced) return false;
        if (isMine) {
            bytes.WriteLong(piece.serial);
            bytes.WriteShort(piece.id);
        }
        bytes.WriteShort(isMine || piece.looksLike ? piece.looksLike : piece.id);
        bytes.WriteShort(piece.x);
        bytes.WriteShort(piece.y);
        bytes.WriteByte(piece.layer);
        return true;
    });
    PutList(reply, "3", house.pets, [&](ByteArray& bytes, const House::Pet& pet) {
        if (isMine) bytes.WriteLong(pet.serial);
        bytes.WriteShort(owner.Of<Belongings>().Pet(pet.serial).id);
        bytes.WriteByte(static_cast<uint8_t>(pet.floor << 5 | (31 - pet.row)));
        bytes.WriteByte(pet.column);
        if (isMine) bytes.WriteInt(static_cast<int>(std::max(pet.grownAt - now, 0LL)));
        return true;
    });
    PutList(reply, "4", house.furniture, [=](ByteArray& bytes, const House::Furniture& piece) {
        if (!piece.upgrade) return false;
        bytes.WriteLong(piece.serial);
        if (isMine) bytes.WriteLong(std::max(piece.upgrade->endsAt - now, 0LL));
        for (const int64_t pet : piece.upgrade->pets) bytes.WriteLong(pet);
        return true;
    });
}

void Enter(User& user, const std::shared_ptr<Room>& room) {
    const auto others = std::make_shared<GSArray>();
    for (User* member : room->Members())
        if (member != &user) others->AddGSObject(Room::Described(*member));
    const Record contents = Keys({{"1", room->id},
                                  {"2", others},
                                  {"4", room->channel},
                                  {"5", room->UpTime()},
                                  {"6", room->seed},
                                  {"7", room->map.Map}});
    Room::Enter(user, room, ArrivalPlace(*contents, Door.x, Door.y), Door.y);
    PlayedBy(user).hp = PlayedBy(user).MaxHp(); // houses heal their visitors
    user.Send(Protocol::RESULT_HOUSE_ALL_CHARINFO, contents);
    room->Tell(Protocol::RESULT_ENTER_HOUSE, Keys({{"1", Room::Described(user)}}), &user);
}

} // namespace

Account* House::VisitedBy(User& user) {
    const Room* room = Room::Find(user);
    const Owner* owner = room ? room->Kept<Owner>() : nullptr;
    return owner ? owner->account : nullptr;
}

void House::ShowGuests(User& owner) {
    const auto open = Of(owner).room.lock();
    if (!open) return;
    const long long now = owner.world.Now();
    const Record contents = Keys({{"1", Described(Of(owner), Belongings::Of(owner).uid, now)}});
    PutContents(*contents, *owner.account, false, now);
    open->Tell(Protocol::REQUEST_BATCH_FURNITURE, contents, &owner);
}

COMMAND(REQUEST_ENTER_HOUSE) {
    const int uid = request.GetInt("1");
    Account& owner = OwnerOf(user.world, uid);
    if (PlayedBy(user).hp <= 0) throw Refused{ResultCode::PLAYER_ALREADY_DIE};
    const bool isMine = &owner == user.account;
    reply.PutGSObject("1", Described(owner.Of<House>(), uid, user.world.Now()));
    PutContents(reply, owner, isMine, user.world.Now());
    const auto room = RoomOf(user.world, owner);
    user.AfterReply([&user, room, isMine] {
        Enter(user, room);
        const auto steps = isMine ? CountForQuests(user, eQuestCompleteType::ARRIVED, room->map.Map) : nullptr;
        if (steps) user.Send(Protocol::MONSTER_DEATH_INFO, Keys({{"q", steps}})); // reports any quest progress
    });
}

COMMAND(REQUEST_OUT_HOUSE) {
    if (!Room::Of(user).Kept<Owner>()) throw Refused{ResultCode::NOT_EXISTS};
    Room::AnswerGoingBack(user, reply);
}

ON_FIELD(Exit, TellOfTheGuestWhoLeaves) {
    const Room& room = Room::Of(user);
    if (room.Kept<Owner>()) room.Tell(Protocol::RESULT_EXIT_HOUSE, Keys({{"1", PlayedBy(user).cid}}), &user);
}

// For these requests, the client only needs to know that they succeeded.
COMMAND(REQUEST_CHANGE_SERVER_HOUSE) {}
COMMAND(REQUEST_LOAD_HOUSE_INFO) {}
